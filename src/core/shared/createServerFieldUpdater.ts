import { createAsyncQueue } from '@/utils/asyncQueue';
import { mergeChanges } from '@/utils/mergeConcurrentChanges';

interface Options<Form, Response> {
  /** Requests the current record from the server. */
  fetch(id: number): Promise<Form>;
  send(id: number, form: Form): Promise<Response>;
}

/**
 * Returns a function that changes some fields of a record, although the server only accepts whole
 * records. The changes are applied to the server's current record, so the other fields keep the
 * values that other users have entered. `opened` is the record as the user saw it. It is needed to
 * merge changes of lists, such as the groups of an animal; without it, the whole list is replaced.
 */
export function createServerFieldUpdater<Form extends object, Response>({
  fetch,
  send,
}: Options<Form, Response>) {
  const queues = new Map<number, ReturnType<typeof createAsyncQueue>>();
  return (id: number, changes: Partial<Form>, opened?: Form): Promise<Response> => {
    // Changes of one record are sent one after another, because each change is applied to the
    // result of the previous one.
    const queue = queues.get(id) ?? createAsyncQueue();
    queues.set(id, queue);
    return queue(async () => send(id, mergeChanges(await fetch(id), changes, opened)));
  };
}
