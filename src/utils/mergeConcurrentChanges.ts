import { deepEqualObjects } from './objectsAndLists';

/**
 * Compares two versions of a record and returns the fields of `after` that differ from `before`.
 */
export const getChangedFields = <Form extends object>(
  before: Partial<Form>,
  after: Partial<Form>,
): Partial<Form> =>
  Object.fromEntries(
    Object.entries(after).filter(
      ([name, value]) => !deepEqualObjects(value, before[name as keyof Form]),
    ),
  ) as Partial<Form>;

/**
 * Returns the fields that a form has to save: those that the user has changed, and those that an
 * earlier save of the form contained. The server may have stored that save although it failed, so a
 * field is also saved after the user has restored its old value. `savedFields` are the names of the
 * fields in earlier saves; the function adds those of this save.
 */
export function getFieldsToSave<Form extends object>(
  savedFields: Set<string>,
  before: Partial<Form>,
  after: Partial<Form>,
): Partial<Form> {
  for (const name of Object.keys(getChangedFields(before, after))) savedFields.add(name);
  return Object.fromEntries(
    Object.entries(after).filter(([name]) => savedFields.has(name)),
  ) as Partial<Form>;
}

/**
 * Returns the list `now` with the changes that the user has made to an older version of this list:
 * adds what the user has added, and removes what the user has removed.
 */
export const applyChangesToNewerList = <Entry>(
  now: Entry[],
  before: Entry[],
  after: Entry[],
): Entry[] => [
  ...now.filter((entry) => after.includes(entry) || !before.includes(entry)),
  ...after.filter((entry) => !before.includes(entry) && !now.includes(entry)),
];

/**
 * Returns whether a value is a list of ids. If both the user and the server have changed a list of
 * ids, the app combines the changes. Other lists, such as the corners of a pasture, are replaced as
 * a whole.
 */
const isIdList = (value: unknown): value is unknown[] =>
  Array.isArray(value) && value.every((entry) => typeof entry !== 'object');

/**
 * Applies the user's changes to a record that may have changed in the database while the user was
 * editing it. `before` is the record as the user has opened it, `now` is the record in the
 * database.
 */
export function mergeChanges<Form extends object>(
  now: Form,
  changes: Partial<Form>,
  before: Partial<Form> = {},
): Form {
  const mergedEntries = Object.entries(changes).map(([name, after]) => {
    const [currentValue, valueBefore] = [now[name as keyof Form], before[name as keyof Form]];
    const isList = isIdList(currentValue) && isIdList(valueBefore) && isIdList(after);
    return [name, isList ? applyChangesToNewerList(currentValue, valueBefore, after) : after];
  });
  return { ...now, ...Object.fromEntries(mergedEntries) };
}
