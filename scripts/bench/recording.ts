import { activityKinds } from '@/constants/activities';
import type { AnyActivity } from '@/core/activities/mechanism/definition';
import { kindsByName } from '@/core/activities/syncedKinds';
import { AnimalManager } from '@/core/animals/table';
import { financeRecordOf } from '@/core/finance/fromActivity';
import { type ActivityRecorder, recordActivity } from '@/screens/activities/recordActivity';
import type { Animal } from '@/store/rows';
import { store } from '@/store/store';
import { compare } from './compare';

const MANY = 1_000;

/** What was filled in, besides what all activities have. */
const works = {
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
    money: financeRecordOf('sale', { amount: 900, date: new Date(), administrator: '' }),
  },
};

type Work = keyof typeof works;

/** All that a press of "Perform Activity" does: rows, animals, money, and the tasks that it ends. */
const perform = (kind: Work, selectedAnimals: Animal[]) => () => {
  const now = new Date();
  const activity = {
    ...{ userId: 1, activityType: activityKinds[kind].name, notes: '' },
    ...{ activityDate: now, movementDate: now, activityCreatedOn: now },
    ...works[kind],
    animals: selectedAnimals.map(({ id, sv_id, visualId }) => ({
      ...{ id: sv_id, animalLocalId: id, visualId: visualId ?? '' },
      ...{ date: now, weight: '512.5', salePrice: '900' },
    })),
  };
  return store.dispatch(
    recordActivity<AnyActivity>({
      kind: activityKinds[kind],
      activity,
      recorder: kindsByName[kind] as unknown as ActivityRecorder<AnyActivity>,
      screenParams: {
        selectedAnimals,
        isActivityTracker: true,
        currentActivity: { sv_id: activityKinds[kind].id } as never,
      },
    }),
  );
};

/** Nobody waits longer because many animals are chosen. */
export async function recordingBenches(): Promise<void> {
  const herd = await AnimalManager.all();
  for (const kind of Object.keys(works) as Work[]) {
    await compare({
      name: `${activityKinds[kind].name} of ${MANY} animals, beside one`,
      ours: perform(kind, herd.slice(0, MANY)),
      bare: perform(kind, herd.slice(0, 1)),
      atMost: 20,
      within: 60,
    });
  }
}
