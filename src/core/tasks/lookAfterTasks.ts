import type { Writer } from '@/database/database';
import type { Row } from '@/database/tableManager';
import type { calendars } from '@/database/tables/schedule';
import type { TaskRecord } from '@/services/taskRecords';
import { identity } from '../shared/described';
import { lookAfter } from '../shared/lookAfter';
import { toldColumns } from './mapping';
import { changeColumns } from './records';
import { TaskManager } from './table';

type Told = ReturnType<typeof toldColumns>;

const tasks = lookAfter<Told>({
  kind: 'task',
  async ask(number) {
    const task = await TaskManager.byServerId(number);
    // What waits here is no accident of somebody else.
    const there = task && toldColumns({ ...task, ...task.changedFrom });
    return there && { form: there, changedAt: task.updated_at };
  },
  async again(number, changes) {
    const task = await TaskManager.byServerId(number);
    if (!task) return;
    const { changedFrom } = task;
    const untouched = Object.entries(changes).filter(
      ([name]) => !(changedFrom && name in changedFrom),
    );
    await changeColumns(task.id, Object.fromEntries(untouched));
  },
});

export const lookAgainAtTasks = tasks.lookAgain;

/** The back end has taken what was changed of a task that it knew. */
export async function noteChange(
  writer: Writer,
  sent: Row<typeof calendars>,
  record: TaskRecord,
): Promise<void> {
  if (!sent.changedFrom) return;
  const after = toldColumns(sent);
  const { links, ...columns } = sent.changedFrom;
  const before = { ...after, ...columns };
  await tasks.note(writer, record.id, { before, after }, identity(record).updated_at);
}
