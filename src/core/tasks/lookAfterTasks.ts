import type { Writer } from '@/database/database';
import type { Row } from '@/database/tableManager';
import type { calendars } from '@/database/tables/schedule';
import type { TaskLink, TaskRecord } from '@/services/taskRecords';
import { identity } from '../shared/described';
import { lookAfter } from '../shared/lookAfter';
import { toldColumns } from './mapping';
import { changeColumns, editTask } from './records';
import { TaskManager } from './table';
import { linksNamed, linksOf, namesOf } from './taskLinks';

type TaskRow = Row<typeof calendars>;

const told = (task: TaskRow, links: string[]) => ({
  ...toldColumns(task),
  links: [...links].sort(),
});

/** As the back end has it: what waits here is no accident of somebody else. */
const there = (task: TaskRow, links: TaskLink[] = []) =>
  told({ ...task, ...task.changedFrom }, task.changedFrom?.links ?? namesOf(links));

const tasks = lookAfter<ReturnType<typeof told>>({
  kind: 'task',
  async ask(number) {
    const task = await TaskManager.byServerId(number);
    if (!task) return undefined;
    const links = await linksOf([task]);
    return { form: there(task, links.get(task.id)), changedAt: task.updated_at };
  },
  async again(number, changes) {
    const task = await TaskManager.byServerId(number);
    if (!task) return;
    const { changedFrom } = task;
    const { links, ...columns } = Object.fromEntries(
      Object.entries(changes).filter(([name]) => !(changedFrom && name in changedFrom)),
    ) as typeof changes;
    await changeColumns(task.id, columns);
    if (links) await editTask(task.id, { links: linksNamed(links) });
  },
});

export const lookAgainAtTasks = tasks.lookAgain;

/** The back end has taken what was changed of a task that it knew. */
export async function noteChange(
  writer: Writer,
  { task, links }: { task: TaskRow; links: TaskLink[] },
  record: TaskRecord,
): Promise<void> {
  if (!task.changedFrom) return;
  const change = { before: there(task, links), after: told(task, namesOf(links)) };
  await tasks.note(writer, record.id, change, identity(record).updated_at);
}
