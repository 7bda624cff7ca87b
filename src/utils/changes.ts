import { deepEqualObjects } from './deepEqualObjects';

/** What `after` says otherwise than `before`: of a record that was edited, what somebody has changed. */
export const changesOf = <Form extends object>(
  before: Partial<Form>,
  after: Partial<Form>,
): Partial<Form> =>
  Object.fromEntries(
    Object.entries(after).filter(
      ([name, value]) => !deepEqualObjects(value, before[name as keyof Form]),
    ),
  ) as Partial<Form>;
