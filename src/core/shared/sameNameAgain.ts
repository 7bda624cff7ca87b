import { newLocalId } from '@/database/localId';

/**
 * Has the back end add something under a name of ours. After a lost answer it may exist all the
 * same: the next try bears the same name, so that the back end changes what it has instead of
 * adding another.
 */
export function sameNameAgain<Given extends unknown[], Result>(
  add: (frontendBatchId: string, ...given: Given) => Promise<Result>,
) {
  let unheard: string | undefined;
  return async (...given: Given): Promise<Result> => {
    const name = unheard ?? newLocalId();
    unheard = undefined;
    try {
      return await add(name, ...given);
    } catch (error) {
      unheard = name;
      throw error;
    }
  };
}
