import { database } from '@/database/database';
import { withChanges } from '@/utils/changes';
import { inOrder } from '@/utils/inOrder';
import { type Known, lookAfter } from './lookAfter';

interface Whole<Form, Answer> {
  kind: string;
  /** The record as the back end has it at this moment. */
  ask(record: number): Promise<Known<Form>>;
  send(record: number, form: Form): Promise<Answer>;
  /** The record as the back end has taken it. */
  taken(answer: Answer): Known<Form>;
}

/**
 * Changes records that the back end takes whole: what nobody has changed here is sent as others have left
 * it by now.
 */
export function wholeRecord<Form extends object, Answer>({
  kind,
  ask,
  send,
  taken,
}: Whole<Form, Answer>) {
  const queues = new Map<number, ReturnType<typeof inOrder>>();
  /** A change builds on what the one before has left of the same record. */
  function inTurn<Result>(record: number, work: () => Promise<Result>): Promise<Result> {
    const queue = queues.get(record) ?? inOrder();
    queues.set(record, queue);
    return queue(work);
  }

  async function lay(record: number, changes: Partial<Form>, opened?: Form): Promise<Answer> {
    const { form: before } = await ask(record);
    const answer = await send(record, withChanges(before, changes, opened));
    // It is saved where it counts: nobody need read that it failed.
    await keepNote(record, before, answer).catch(console.warn);
    return answer;
  }

  async function keepNote(record: number, before: Form, answer: Answer): Promise<void> {
    const { form: after, changedAt } = taken(answer);
    await database.write((writer) => note(writer, record, { before, after }, changedAt));
  }

  const { note, lookAgain } = lookAfter<Form>({ kind, ask, again: lay, inTurn });

  return {
    /** `opened` is what somebody saw who has made these changes; without it lists are replaced whole. */
    change: (record: number, changes: Partial<Form>, opened?: Form) =>
      inTurn(record, () => lay(record, changes, opened)),
    lookAgain,
  };
}
