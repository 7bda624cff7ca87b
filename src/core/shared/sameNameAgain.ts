import { newLocalId } from '@/database/localId';

/**
 * Has the back end add something under a name of ours. After a lost answer it may exist all the
 * same: the next try bears the same name, so that the back end changes what it has instead of
 * adding another. `knownAs` tells a second try from the next record, which must not replace the first.
 */
export function sameNameAgain<Form, Result>(
  knownAs: (form: Form) => unknown,
  add: (frontendBatchId: string, form: Form) => Promise<Result>,
  isDeleted: (result: Result) => boolean,
) {
  const unheard = new Map<unknown, string>();
  return async function addOnce(form: Form): Promise<Result> {
    const known = knownAs(form);
    const before = unheard.get(known);
    const name = before ?? newLocalId();
    unheard.delete(known);
    const result = await add(name, form).catch((error) => {
      unheard.set(known, name);
      throw error;
    });
    // The first one had arrived and was deleted since: this is another.
    return before && isDeleted(result) ? addOnce(form) : result;
  };
}
