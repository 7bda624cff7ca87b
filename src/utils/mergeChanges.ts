import { deepEqualObjects } from './deepEqualObjects';

/** What `after` says otherwise than `before`: of a record that was edited, what somebody has changed. */
export const changedFields = <Form extends object>(
  before: Partial<Form>,
  after: Partial<Form>,
): Partial<Form> =>
  Object.fromEntries(
    Object.entries(after).filter(
      ([name, value]) => !deepEqualObjects(value, before[name as keyof Form]),
    ),
  ) as Partial<Form>;

/** A list that somebody has made `after` of `before`, with what others have put in and taken out since. */
export const mergeList = <Entry>(now: Entry[], before: Entry[], after: Entry[]): Entry[] => [
  ...now.filter((one) => after.includes(one) || !before.includes(one)),
  ...after.filter((one) => !before.includes(one) && !now.includes(one)),
];

/** Other records by their ids; an outline, for one, is a whole. */
const isIdList = (value: unknown): value is unknown[] =>
  Array.isArray(value) && value.every((one) => typeof one !== 'object');

/** The record as others have left it by now with the changes of somebody who knew it as it was `before`. */
export function mergeChanges<Form extends object>(
  now: Form,
  changes: Partial<Form>,
  before: Partial<Form> = {},
): Form {
  const laid = Object.entries(changes).map(([name, after]) => {
    const [present, known] = [now[name as keyof Form], before[name as keyof Form]];
    const isList = isIdList(present) && isIdList(known) && isIdList(after);
    return [name, isList ? mergeList(present, known, after) : after];
  });
  return { ...now, ...Object.fromEntries(laid) };
}
