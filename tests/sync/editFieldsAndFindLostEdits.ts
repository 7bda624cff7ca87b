import type { SeededRandom } from '../../backend/demo/seededRandom';
import type { LoggedRequest } from '../../backend/http/requestLog';
import type { Envelope } from '../../src/services/http/responseEnvelopeAndErrors';
import type { Animal, Task } from '../../src/store/recordTypes';
import type { Phone } from '../helpers/phone';
import { getRecentDay } from './randomActivities';

// The functions of this file edit fields and check later that no edit was lost. Each field is
// edited by only one of the two users. The last value of this user must remain, even if the other
// user saves an outdated form of the same record.

/**
 * The values that each edited field may have at the end of a test. Several values are allowed if
 * the response to a save was lost, or if two saves of the same record overlapped.
 */
const allowedValues = new Map<string, (string | null)[]>();

/** The saves that have not finished yet, by record. */
const runningSaves = new Map<string, Set<{ isAlone: boolean }>>();

export function resetEdits() {
  allowedValues.clear();
  runningSaves.clear();
}

/**
 * Runs `save` and returns true if no other save of the same record ran at the same time. If two
 * saves overlap, either of them can win.
 */
export async function saveAndCheckNoParallelSave(
  record: string,
  save: () => Promise<unknown>,
): Promise<boolean> {
  const otherSaves = runningSaves.get(record) ?? new Set();
  runningSaves.set(record, otherSaves);
  const ownSave = { isAlone: otherSaves.size === 0 };
  for (const otherSave of otherSaves) otherSave.isAlone = false;
  otherSaves.add(ownSave);
  await save().finally(() => otherSaves.delete(ownSave));
  return ownSave.isAlone;
}

/**
 * Saves a new value of a field and remembers it for `findLostEdits`. If `oldValue` is undefined,
 * the field is not checked before its first successful save, because other actions change it too.
 */
export async function saveField(
  record: string,
  field: string,
  oldValue: string | null | undefined,
  value: string,
  save: () => Promise<unknown>,
): Promise<void> {
  const fieldKey = `${record} ${field}`;
  const values =
    allowedValues.get(fieldKey) ?? (oldValue === undefined ? undefined : [oldValue ?? '']);
  if (values) allowedValues.set(fieldKey, [...values, value]);
  if (await saveAndCheckNoParallelSave(record, save)) allowedValues.set(fieldKey, [value]);
}

export const isOwnersPhone = ({ store }: Phone) => store.getState().user.userInfo?.roleId === 1;

/** Changes the description of a task if the user owns the ranch. This also works offline. */
export async function editTask(phone: Phone, task: Task, value: string): Promise<void> {
  if (task.sv_id === 0 || !isOwnersPhone(phone)) return;
  await saveField(`task ${task.sv_id}`, 'description', task.description, value, () =>
    phone.editTask(task.id, { description: value }),
  );
}

/**
 * Returns the animals whose weight and groups are edited only by the user of this phone. The owner
 * edits animals with even ids, the worker edits animals with odd ids.
 */
const findOwnAnimals = async (phone: Phone) =>
  (await phone.AnimalManager.all()).filter(
    ({ sv_id, isDeleted }) => sv_id > 0 && !isDeleted && isOwnersPhone(phone) === (sv_id % 2 === 0),
  );

function createActivity(phone: Phone, { id, sv_id }: Animal, date: Date) {
  const userId = phone.store.getState().user.userInfo?.id;
  if (!userId) throw new Error('No user is signed in');
  return {
    userId,
    activityType: '',
    activityDate: date,
    activityCreatedOn: new Date(),
    notes: '',
    animals: [{ id: sv_id, animalLocalId: id }],
  };
}

/**
 * Records an animal's weight on a day after all other random weighings. The time of day is
 * random, because the weight that was saved last must win even if its time is earlier.
 */
export async function recordNewestWeight(phone: Phone, random: SeededRandom): Promise<void> {
  const animal = random.pickOne(await findOwnAnimals(phone));
  const weight = String(random.whole(700, 900));
  const date = getRecentDay(30, random.whole(6, 20));
  const activity = createActivity(phone, animal, date);
  await saveField(`animal ${animal.sv_id}`, 'weight', undefined, weight, () =>
    phone.syncedActivityKindsByName.weightMeasurement.add({
      ...activity,
      animals: activity.animals.map((entry) => ({ ...entry, date, weight })),
    }),
  );
}

const joinGroupIds = (animal?: Animal) => [...(animal?.multiGroupIds ?? [])].sort().join();

/**
 * Moves an animal to a group. Then adds a second group in the animal form, possibly before the app
 * has sent the movement.
 */
export async function editGroupsOfAnimal(phone: Phone, random: SeededRandom): Promise<void> {
  await phone.pullAnimals();
  const animal = random.pickOne(await findOwnAnimals(phone));
  const groups = (await phone.groupList.get()).map(({ sv_id }) => Number(sv_id));
  const [firstGroup, secondGroup] = random.pickSome(groups, 2);
  // A new phone may not have pulled any groups yet.
  if (!firstGroup || !secondGroup) return;
  const record = `animal ${animal.sv_id}`;
  const noon = new Date(new Date().setHours(12, 0, 0, 0));
  const activity = createActivity(phone, animal, noon);
  const { groupMovement } = phone.syncedActivityKindsByName;
  await saveField(record, 'groups', undefined, String(firstGroup), () =>
    groupMovement.add({
      ...activity,
      movementDate: noon,
      groupId: firstGroup,
      groupName: '',
      purposeId: '',
      purposeName: '',
      contactId: 1,
      contactName: 'Sam Miller',
    }),
  );
  const movedAnimal = await phone.AnimalManager.byLocalId(animal.id);
  if (movedAnimal?.animalStatusId !== 1) return;
  const form = {
    ...phone.initialAnimalFormValues(movedAnimal),
    CATTLE_GROUPS: [firstGroup, secondGroup],
  };
  await saveField(record, 'groups', undefined, [firstGroup, secondGroup].sort().join(), () =>
    phone.store.dispatch(phone.updateAnimals(animal.sv_id, form, movedAnimal)),
  );
  // If the movement to the group is still unsent, the server may have rejected it. The server may
  // still accept the movement at any later time, so the animal's groups are no longer checked.
  const unsentMovements = await groupMovement.unsent();
  if (unsentMovements.some(({ animalLocalId }) => animalLocalId === animal.id))
    allowedValues.delete(`${record} groups`);
}

/**
 * Stops checking the fields whose last value may rightly get lost by these requests. Call this after
 * both phones have sent requests at the same time.
 */
export function forgetEditsLostByRequests(requests: LoggedRequest[]): void {
  const senders = new Map<number, string>();
  for (const { path, body, answer } of requests) {
    // A request contains the whole task. If both phones send a task at the same time, the later
    // request wins. Each phone has its own local id of the task.
    if (path === '/task/add-edit' && body) {
      const { id, frontendBatchId } = body as { id: number; frontendBatchId: string };
      const isSentByBoth = (senders.get(id) ?? frontendBatchId) !== frontendBatchId;
      if (isSentByBoth) allowedValues.delete(`task ${id} description`);
      senders.set(id, frontendBatchId);
    }
    // The server may accept a rejected movement later, after the animal form has been saved.
    if (path === '/activities/group-movement' && body && !(answer as Envelope<unknown>)?.success) {
      const { animals } = body as { animals: number[] };
      for (const id of animals) allowedValues.delete(`animal ${id} groups`);
    }
  }
}

/**
 * Returns a message for each edited field that has lost its last saved value. Deleted records are
 * ignored.
 */
export async function findLostEdits(phone: Phone): Promise<string[]> {
  const groups = (await phone.groupList.get()).map(({ sv_id }) => String(sv_id));
  /**
   * Returns true if an animal's expected group has been deleted, because the animal may then have
   * been moved to another group.
   */
  const isGroupDeleted = (fieldKey: string) =>
    (allowedValues.get(fieldKey) ?? []).some((value) =>
      value?.split(',').some((id) => id && !groups.includes(id)),
    );
  const animals = (await phone.AnimalManager.all()).flatMap((row) =>
    row.isDeleted
      ? []
      : [
          [`animal ${row.sv_id} EID`, row.eid],
          [`animal ${row.sv_id} CATTLE_NAME`, row.name],
          [`animal ${row.sv_id} weight`, String(row.weight)],
          ...(row.animalStatusId !== 1 || isGroupDeleted(`animal ${row.sv_id} groups`)
            ? []
            : [[`animal ${row.sv_id} groups`, joinGroupIds(row)]]),
        ],
  );
  const pastures = (await phone.pastureList.get()).flatMap((row) => [
    [`pasture ${row.sv_id} description`, row.description],
    [`pasture ${row.sv_id} acres`, row.acres],
  ]);
  const tasks = (await phone.getTasks()).map((row) => [
    `task ${row.sv_id} description`,
    row.description,
  ]);
  return [...animals, ...pastures, ...tasks].flatMap(([fieldKey, currentValue]) => {
    const allowed = allowedValues.get(fieldKey ?? '');
    return allowed && !allowed.includes(currentValue ?? '')
      ? [`${fieldKey}: expected ${allowed.join(' or ')}, found ${currentValue}`]
      : [];
  });
}
