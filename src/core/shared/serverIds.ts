import { isInteger } from '@/utils/numbers';
import { AnimalManager } from '../animals/table';
import { ListValueManager } from '../lists/table';

/** The server id of a record that the back end has not accepted yet. */
export const WAITING = 0;

/** What the back end calls these animals and list values; one that is gone has no entry. */
export async function serverIds(localIds: Iterable<string>): Promise<Map<string, number>> {
  const ids = [...localIds];
  const [animals, listValues] = await Promise.all([
    AnimalManager.byLocalIds(ids),
    ListValueManager.byLocalIds(ids),
  ]);
  return new Map([...animals, ...listValues].map(({ id, sv_id }) => [id, sv_id]));
}

export type ServerId = (localId: string) => number | undefined;

const isLocal = (id: unknown): id is string => typeof id === 'string' && !!id && !isInteger(id);

/** The same value by the back end's id, if it is the local id of something that has one. */
export const named = (value: unknown, serverId: ServerId) =>
  (isLocal(value) && serverId(value)) || value;
