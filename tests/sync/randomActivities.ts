import type { SeededRandom } from '../../backend/demo/seededRandom';
import { type ActivityKind, activityKinds } from '../../src/constants/activities';
import type { ListKind } from '../../src/constants/choiceListKinds';
import type { Animal } from '../../src/store/recordTypes';
import type { Phone } from '../helpers/phone';

/** A value of a list as activities name it: by the back end's number, or by its local id. */
export async function pickListValue(phone: Phone, random: SeededRandom, kind: ListKind) {
  const values = (await phone.getEnumData(kind)).filter(({ isDelete }) => !isDelete);
  const value = values.length > 0 ? random.pickOne(values) : undefined;
  return { value, id: value && (value.sv_id || value.id), name: value?.name ?? '' };
}

/** What one kind of activity has of its own when somebody saves it on this day. */
type Fields = (phone: Phone, random: SeededRandom, day: string) => Promise<object>;

const moved = async (phone: Phone, random: SeededRandom, movementDate: string) => {
  const purpose = await pickListValue(phone, random, 'ActivityPurpose');
  return {
    movementDate,
    purposeId: String(purpose.id ?? ''),
    purposeName: purpose.name,
    contactId: 1,
    contactName: 'Sam Miller',
  };
};

const paid = async (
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

const onlyDate: Fields = async (_phone, _random, movementDate) => ({ movementDate });
const weighed: Fields = async () => ({});

/** A filled form, with a value from a list that the ranch can add to, where the form has one. */
const form =
  ({ formKey }: { formKey: string }, dataKey?: string, list?: ListKind): Fields =>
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

const work: Record<ActivityKind, Fields> = {
  weaning: weighed,
  yearling: weighed,
  weightMeasurement: weighed,
  async pastureMovement(phone, random, day) {
    const { sv_id, name } = random.pickOne(await phone.pastureList.get());
    return { ...(await moved(phone, random, day)), pastureId: sv_id, pastureName: name };
  },
  async groupMovement(phone, random, day) {
    const { sv_id, name } = random.pickOne(await phone.groupList.get());
    return { ...(await moved(phone, random, day)), groupId: sv_id, groupName: name };
  },
  async breeding(phone, random, day) {
    const container = await pickListValue(phone, random, 'SemenContainer');
    const bulls = (await phone.AnimalManager.all()).filter(({ sv_id }) => sv_id > 0).slice(0, 1);
    return {
      ...(await paid(phone, random, 'FinanceVendor')),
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
      phone.createNewbornCalf({
        VISUAL_ID: `calf ${random.whole(1, 1e6)}`,
        TYPE: 3,
        STATUS: 1,
        BREED: 1,
      }),
    ),
    birthingEaseId: 2,
  }),
  sale: (phone, random) => paid(phone, random, 'FinanceCustomer'),
  async deadAnimal(phone, random, movementDate) {
    const cause = await pickListValue(phone, random, 'DeathCause');
    if (!cause.id) throw new Error('The screen has no causes to offer yet');
    return { movementDate, causeOfDeathId: String(cause.id), causeOfDeath: cause.name };
  },
  castration: async (_phone, _random, movementDate) => ({
    movementDate,
    activityCastrationTypeId: 2,
    activityCastrationType: 'Banding',
    contactId: '',
    contactName: '',
  }),
  promoteToBull: onlyDate,
  promoteToCow: onlyDate,
  async pastureMaintenance(phone, random, day) {
    const pastures = random.pickSome(await phone.pastureList.get(), random.whole(1, 2));
    return {
      ...(await paid(phone, random, 'FinanceVendor')),
      pastures: pastures.map(({ sv_id }) => sv_id),
      maintenanceTypeId: 1,
      maintenanceStartDate: day,
      maintenanceEndDate: day,
      paymentDate: day,
      maintenanceCost: 100,
      activityContactId: 1,
    };
  },
  treatment: form(activityKinds.treatment, 'ActivityMedicationId', 'ActivityMedication'),
  semenCollection: form(activityKinds.semenCollection, 'SemenContainerId', 'SemenContainer'),
  vaccination: form(activityKinds.vaccination, 'VaccineId', 'ActivityVaccine'),
  breedingSoundnessExam: form(activityKinds.breedingSoundnessExam),
  recordHeat: form(activityKinds.recordHeat),
  milkingSession: form(activityKinds.milkingSession),
  bodyConditionScore: form(activityKinds.bodyConditionScore),
  milkEvaluation: form(activityKinds.milkEvaluation),
  observation: form(activityKinds.observation),
  feeding: form(activityKinds.feeding),
  withdrawal: form(activityKinds.withdrawal),
  replacementHeifer: form(activityKinds.replacementHeifer),
};

/** Performs an activity and tells how many records it is. */
export async function addRandomActivity(
  phone: Phone,
  random: SeededRandom,
  notes: string,
  herd: Animal[],
  kind: ActivityKind = random.pickOne(Object.keys(work) as ActivityKind[]),
  /** A day of March, unless it is a date. */
  done: number | Date = random.whole(1, 28),
): Promise<number> {
  const userId = phone.store.getState().user.userInfo?.id;
  if (!userId) throw new Error('Nobody is signed in');
  const day = (done instanceof Date ? done : new Date(2026, 2, done, 12)).toISOString();
  const animals = herd.slice(0, kind === 'calving' ? 1 : undefined).map((animal) => ({
    id: animal.sv_id,
    animalLocalId: animal.id,
    visualId: animal.visualId,
    date: day,
    weight: String(random.whole(300, 600)),
    salePrice: '900',
  }));
  const own = (await work[kind](phone, random, day)) as { activityFormData?: object[] };
  const activity = {
    userId,
    activityType: activityKinds[kind].name,
    activityDate: day,
    activityCreatedOn: new Date(),
    notes,
    ...(kind !== 'pastureMaintenance' && { animals }),
    ...own,
    ...(own.activityFormData && {
      activityFormData: [...own.activityFormData, { dataKey: 'Notes', dataValue: notes }],
    }),
  };
  return (await phone.syncedActivityKindsByName[kind].add(activity as never)).length;
}
