import { mergeChanges } from '@/utils/mergeConcurrentChanges';
import { createAsyncQueue } from '@/utils/promises';

interface Options<Form, Response> {
  /** Requests the current record from the server. */
  fetch(id: number): Promise<Form>;
  send(id: number, form: Form): Promise<Response>;
}

/**
 * Returns a function that changes some fields of a record on the server. The server accepts only
 * whole records, so the function requests the current record, changes these fields and sends the
 * record back. Fields that other users have changed keep their new values. `opened` is the record
 * as the user saw it before editing. With `opened`, changes of lists, such as the groups of an
 * animal, are merged; without it, the whole list is replaced.
 */
export function createChangedFieldsUploader<Form extends object, Response>({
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
