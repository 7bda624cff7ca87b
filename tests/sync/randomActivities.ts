import type { SeededRandom } from '../../backend/demo/seededRandom';
import { type ActivityKind, activityKinds } from '../../src/constants/activityKinds';
import type { ListKind } from '../../src/constants/choiceLists';
import type { Animal } from '../../src/store/recordTypes';
import type { Phone } from '../helpers/phone';

/**
 * Picks a random value of a list. The returned `id` is the server's id, or the local id if the
 * value is still unsent.
 */
export async function pickListValue(phone: Phone, random: SeededRandom, kind: ListKind) {
  const values = (await phone.getEnumData(kind)).filter(({ isDelete }) => !isDelete);
  const value = values.length > 0 ? random.pickOne(values) : undefined;
  return { value, id: value && (value.sv_id || value.id), name: value?.name ?? '' };
}

/**
 * Returns random values that only one kind of activity stores, such as the purpose of a movement.
 * `day` is the date of the activity.
 */
type CreateFields = (phone: Phone, random: SeededRandom, day: string) => Promise<object>;

const createMovementFields = async (phone: Phone, random: SeededRandom, movementDate: string) => {
  const purpose = await pickListValue(phone, random, 'ActivityPurpose');
  return {
    movementDate,
    purposeId: String(purpose.id ?? ''),
    purposeName: purpose.name,
    contactId: 1,
    contactName: 'Sam Miller',
  };
};

const createPaymentFields = async (
  phone: Phone,
  random: SeededRandom,
  kind: 'FinanceVendor' | 'FinanceCustomer',
) => {
  const { value } = await pickListValue(phone, random, kind);
  return {
    priceUnitId: 5,
    soldTo: value?.name ?? '',
    financeAgentId: value?.sv_id ?? 0,
    financeAgentLocalId: value?.sv_id ? '' : (value?.id ?? ''),
  };
};

const createDateField: CreateFields = async (_phone, _random, movementDate) => ({ movementDate });
const createNoFields: CreateFields = async () => ({});

/**
 * Returns a function that fills in the form of an activity with random answers. If the form has a
 * field for a list to which users can add values, `dataKey` is the field and `list` the list's
 * name.
 */
const createFormFields =
  ({ formKey }: { formKey: string }, dataKey?: string, list?: ListKind): CreateFields =>
  async (phone, random, day) => {
    const { id, name } = list ? await pickListValue(phone, random, list) : {};
    return {
      movementDate: day,
      formDataKey: formKey,
      containerId: String(id ?? ''),
      container: name,
      activityFormData: [
        { dataKey: 'ActivityDate', dataValue: day },
        ...(dataKey ? [{ dataKey, dataValue: id ?? null }] : []),
      ],
    };
  };

const fieldCreators: Record<ActivityKind, CreateFields> = {
  weaning: createNoFields,
  yearling: createNoFields,
  weightMeasurement: createNoFields,
  async pastureMovement(phone, random, day) {
    const { sv_id, name } = random.pickOne(await phone.pastureList.get());
    return {
      ...(await createMovementFields(phone, random, day)),
      pastureId: sv_id,
      pastureName: name,
    };
  },
  async groupMovement(phone, random, day) {
    const { sv_id, name } = random.pickOne(await phone.groupList.get());
    return { ...(await createMovementFields(phone, random, day)), groupId: sv_id, groupName: name };
  },
  async breeding(phone, random, day) {
    const container = await pickListValue(phone, random, 'SemenContainer');
    const bulls = (await phone.AnimalManager.all()).filter(({ sv_id }) => sv_id > 0).slice(0, 1);
    return {
      ...(await createPaymentFields(phone, random, 'FinanceVendor')),
      breedingDate: day,
      breedingMethodId: 2,
      breedingMethod: 'AI',
      bull: bulls.map(({ sv_id }) => sv_id),
      bullVisualId: bulls.map(({ visualId }) => visualId),
      semenContainerId: String(container.id ?? ''),
      semenContainer: container.name,
      cost: 12.5,
      paymentDate: day,
    };
  },
  pregnancyCheck: async (_phone, random, checkDate) => ({
    checkDate,
    pregnancyCheckMethodId: 2,
    pregnancyCheckMethod: 'Ultrasound',
    ...random.pickOne([
      { resultId: 3, result: 'Pregnant', pregnancyDuration: '2026-12-24T12:00:00.000Z' },
      { resultId: 1, result: 'Open', pregnancyDuration: '' },
    ]),
  }),
  calving: async (phone, random, calvingDate) => ({
    calvingDate,
    calves: Array.from({ length: random.whole(0, 2) }, () =>
      phone.assignLocalIdToCalf({
        VISUAL_ID: `calf ${random.whole(1, 1e6)}`,
        TYPE: 3,
        STATUS: 1,
        BREED: 1,
      }),
    ),
    birthingEaseId: 2,
  }),
  sale: (phone, random) => createPaymentFields(phone, random, 'FinanceCustomer'),
  async deadAnimal(phone, random, movementDate) {
    const cause = await pickListValue(phone, random, 'DeathCause');
    if (!cause.id) throw new Error('The list of causes of death is still empty');
    return { movementDate, causeOfDeathId: String(cause.id), causeOfDeath: cause.name };
  },
  castration: async (_phone, _random, movementDate) => ({
    movementDate,
    activityCastrationTypeId: 2,
    activityCastrationType: 'Banding',
    contactId: '',
    contactName: '',
  }),
  promoteToBull: createDateField,
  promoteToCow: createDateField,
  async pastureMaintenance(phone, random, day) {
    const pastures = random.pickSome(await phone.pastureList.get(), random.whole(1, 2));
    return {
      ...(await createPaymentFields(phone, random, 'FinanceVendor')),
      pastures: pastures.map(({ sv_id }) => sv_id),
      maintenanceTypeId: 1,
      maintenanceStartDate: day,
      maintenanceEndDate: day,
      paymentDate: day,
      maintenanceCost: 100,
      activityContactId: 1,
    };
  },
  treatment: createFormFields(
    activityKinds.treatment,
    'ActivityMedicationId',
    'ActivityMedication',
  ),
  semenCollection: createFormFields(
    activityKinds.semenCollection,
    'SemenContainerId',
    'SemenContainer',
  ),
  vaccination: createFormFields(activityKinds.vaccination, 'VaccineId', 'ActivityVaccine'),
  breedingSoundnessExam: createFormFields(activityKinds.breedingSoundnessExam),
  recordHeat: createFormFields(activityKinds.recordHeat),
  milkingSession: createFormFields(activityKinds.milkingSession),
  bodyConditionScore: createFormFields(activityKinds.bodyConditionScore),
  milkEvaluation: createFormFields(activityKinds.milkEvaluation),
  observation: createFormFields(activityKinds.observation),
  feeding: createFormFields(activityKinds.feeding),
  withdrawal: createFormFields(activityKinds.withdrawal),
  replacementHeifer: createFormFields(activityKinds.replacementHeifer),
};

const start = new Date();

/**
 * Returns a day of the month before last. `day` can be greater than the length of this month. The
 * activities that the server creates for a test herd are older.
 */
export const getRecentDay = (day: number, hour = 12) =>
  new Date(start.getFullYear(), start.getMonth() - 2, day, hour);

/**
 * Records a random activity with the given animals and returns the number of records that the app
 * saved.
 */
export async function addRandomActivity(
  phone: Phone,
  random: SeededRandom,
  notes: string,
  herd: Animal[],
  kind: ActivityKind = random.pickOne(Object.keys(fieldCreators) as ActivityKind[]),
  /** The date of the activity, or a number for `getRecentDay`. */
  date: number | Date = random.whole(1, 28),
): Promise<number> {
  const userId = phone.store.getState().user.userInfo?.id;
  if (!userId) throw new Error('No user is signed in');
  const day = (date instanceof Date ? date : getRecentDay(date)).toISOString();
  const animals = herd.slice(0, kind === 'calving' ? 1 : undefined).map((animal) => ({
    id: animal.sv_id,
    animalLocalId: animal.id,
    visualId: animal.visualId,
    date: day,
    weight: String(random.whole(300, 600)),
    salePrice: '900',
  }));
  const kindFields = (await fieldCreators[kind](phone, random, day)) as {
    activityFormData?: object[];
  };
  const activity = {
    userId,
    activityType: activityKinds[kind].name,
    activityDate: day,
    activityCreatedOn: new Date(),
    notes,
    ...(kind !== 'pastureMaintenance' && { animals }),
    ...kindFields,
    ...(kindFields.activityFormData && {
      activityFormData: [...kindFields.activityFormData, { dataKey: 'Notes', dataValue: notes }],
    }),
  };
  return (await phone.syncedActivityKindsByName[kind].add(activity as never)).length;
}
