import { newLocalId } from '@/database/localId';

/**
 * Has the back end add something under a name of ours. After a lost answer it may exist all the
 * same: the next try bears the same name, so that the back end changes what it has instead of
 * adding another. `knownAs` tells a second try from the next record, which must not replace the first.
 */
export function sameNameAgain<Form, Result>(
  knownAs: (form: Form) => unknown,
  add: (frontendBatchId: string, form: Form) => Promise<Result>,
) {
  const unheard = new Map<unknown, string>();
  return async (form: Form): Promise<Result> => {
    const known = knownAs(form);
    const name = unheard.get(known) ?? newLocalId();
    unheard.delete(known);
    try {
      return await add(name, form);
    } catch (error) {
      unheard.set(known, name);
      throw error;
    }
  };
}
