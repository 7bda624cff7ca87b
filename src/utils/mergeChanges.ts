import { deepEqualObjects } from './deepEqualObjects';

/** Returns the fields of `after` whose values differ from `before`. */
export const changedFields = <Form extends object>(
  before: Partial<Form>,
  after: Partial<Form>,
): Partial<Form> =>
  Object.fromEntries(
    Object.entries(after).filter(
      ([name, value]) => !deepEqualObjects(value, before[name as keyof Form]),
    ),
  ) as Partial<Form>;

/**
 * Three-way merge of a list: applies the changes from `before` to `after` to the current list
 * `now`.
 */
export const mergeList = <Entry>(now: Entry[], before: Entry[], after: Entry[]): Entry[] => [
  ...now.filter((entry) => after.includes(entry) || !before.includes(entry)),
  ...after.filter((entry) => !before.includes(entry) && !now.includes(entry)),
];

/**
 * Returns whether a value is a list of ids. Such lists are merged; other lists, such as a pasture's
 * outline, are replaced as a whole.
 */
const isIdList = (value: unknown): value is unknown[] =>
  Array.isArray(value) && value.every((entry) => typeof entry !== 'object');

/**
 * Applies the user's changes to the current record `now`, which may have changed meanwhile.
 * `before` is the record that the user edited.
 */
export function mergeChanges<Form extends object>(
  now: Form,
  changes: Partial<Form>,
  before: Partial<Form> = {},
): Form {
  const mergedEntries = Object.entries(changes).map(([name, after]) => {
    const [currentValue, valueBefore] = [now[name as keyof Form], before[name as keyof Form]];
    const isList = isIdList(currentValue) && isIdList(valueBefore) && isIdList(after);
    return [name, isList ? mergeList(currentValue, valueBefore, after) : after];
  });
  return { ...now, ...Object.fromEntries(mergedEntries) };
}
