import { activityKinds } from '@/constants/activityKinds';
import type { AnyActivity } from '@/core/activities/mechanism/activityKindDefinition';
import { syncedActivityKindsByName } from '@/core/activities/syncedActivityKinds';
import { AnimalManager } from '@/core/animals/tableManager';
import { createFinanceRecordOfActivity } from '@/core/finance/financeRecordOfActivity';
import { type ActivityRecorder, recordActivity } from '@/screens/activities/recordActivity';
import type { Animal } from '@/store/recordTypes';
import { store } from '@/store/store';
import { compareWithSimplerCode } from './compareWithSimplerCode';

const ANIMAL_COUNT = 1_000;

/**
 * Form values of the activities that this benchmark records. Values that all activities have in
 * common are added later.
 */
const formValues = {
  pastureMovement: { pastureId: 2, pastureName: 'North', purposeId: '', contactId: 1 },
  treatment: {
    formDataKey: activityKinds.treatment.formKey,
    activityFormData: [{ dataKey: 'Dosage', dataValue: '10 ml' }],
  },
  weightMeasurement: {},
  sale: {
    priceUnitId: 5,
    financeAgentId: 1,
    financeAgentLocalId: '',
    money: createFinanceRecordOfActivity('sale', {
      amount: 900,
      date: new Date(),
      administrator: '',
    }),
  },
};

type MeasuredKind = keyof typeof formValues;

/**
 * Returns a function that records an activity in the same way as the app's button "Perform
 * Activity". This also changes the animals, the finance records and the tasks.
 */
const recordActivityOf = (kind: MeasuredKind, selectedAnimals: Animal[]) => () => {
  const now = new Date();
  const activity = {
    ...{ userId: 1, activityType: activityKinds[kind].name, notes: '' },
    ...{ activityDate: now, movementDate: now, activityCreatedOn: now },
    ...formValues[kind],
    animals: selectedAnimals.map(({ id, sv_id, visualId }) => ({
      ...{ id: sv_id, animalLocalId: id, visualId: visualId ?? '' },
      ...{ date: now, weight: '512.5', salePrice: '900' },
    })),
  };
  return store.dispatch(
    recordActivity<AnyActivity>({
      kind: activityKinds[kind],
      activity,
      recorder: syncedActivityKindsByName[kind] as unknown as ActivityRecorder<AnyActivity>,
      screenParams: {
        selectedAnimals,
        isActivityTracker: true,
        currentActivity: { sv_id: activityKinds[kind].id } as never,
      },
    }),
  );
};

/**
 * Compares the time for recording an activity for many animals with the time for recording it for
 * one animal.
 */
export async function runActivityRecordingBenches(): Promise<void> {
  const herd = await AnimalManager.all();
  for (const kind of Object.keys(formValues) as MeasuredKind[]) {
    await compareWithSimplerCode({
      name: `${activityKinds[kind].name} of ${ANIMAL_COUNT} animals, beside one`,
      measured: recordActivityOf(kind, herd.slice(0, ANIMAL_COUNT)),
      baseline: recordActivityOf(kind, herd.slice(0, 1)),
      maxRatio: 20,
      maxMs: 60,
    });
  }
}
