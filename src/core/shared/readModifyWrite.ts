import { mergeChanges } from '@/utils/mergeChanges';
import { createTaskQueue } from '@/utils/taskQueue';

interface Whole<Form, Answer> {
  /** The record as the back end has it at this moment. */
  ask(record: number): Promise<Form>;
  send(record: number, form: Form): Promise<Answer>;
}

/**
 * Changes records that the back end takes whole: what nobody has changed here is sent as others have left
 * it by now. `opened` is what somebody saw who has made these changes; without it lists are replaced whole.
 */
export function readModifyWrite<Form extends object, Answer>({ ask, send }: Whole<Form, Answer>) {
  const queues = new Map<number, ReturnType<typeof createTaskQueue>>();
  return (record: number, changes: Partial<Form>, opened?: Form): Promise<Answer> => {
    // A change builds on what the one before has left of the same record.
    const queue = queues.get(record) ?? createTaskQueue();
    queues.set(record, queue);
    return queue(async () => send(record, mergeChanges(await ask(record), changes, opened)));
  };
}
