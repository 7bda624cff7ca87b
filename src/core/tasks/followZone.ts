import { eq } from 'drizzle-orm';
import { database, type Reader, type Writer } from '@/database/database';
import { metaData } from '@/database/tables/session';
import { TaskManager } from './table';
import { toStored } from './taskTime';

/** Its row has no stamp: it is no mark, and the back end does not hear of it. */
const NOTE = 'time zone of tasks';

const zone = () => Intl.DateTimeFormat().resolvedOptions().timeZone;

async function noted(reader: Reader) {
  const [note] = await reader.select().from(metaData).where(eq(metaData.id, NOTE));
  return note?.table_name;
}

/** What clocks in a time zone show at an instant, as if it were Greenwich. */
function clockIn(timeZone: string) {
  const clock = new Intl.DateTimeFormat('en-US', {
    timeZone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  });
  return (instant: number) => {
    const shown = Object.fromEntries(
      clock.formatToParts(instant).map(({ type, value }) => [type, Number(value)]),
    ) as Record<'year' | 'month' | 'day' | 'hour' | 'minute' | 'second', number>;
    const { year, month, day, hour, minute, second } = shown;
    return Date.UTC(year, month - 1, day, hour, minute, second);
  };
}

/**
 * The dates of tasks are stored for the time zone in which the device is. To be called before one is
 * stored or sent: a phone that has travelled without being started anew would mix two zones.
 */
export async function noteZone(writer: Writer): Promise<void> {
  const before = await noted(writer);
  if (before === zone()) return;
  if (before === undefined) {
    await writer.insert(metaData).values({ id: NOTE, table_name: zone() });
    return;
  }
  const instantOf = clockIn(before);
  const tasks = await TaskManager.where(undefined, writer);
  await TaskManager.patchEach(
    writer,
    tasks.map(({ id, dueDate, remindMeDate }) => ({
      id,
      dueDate: toStored(instantOf(dueDate)),
      remindMeDate: toStored(instantOf(remindMeDate)),
    })),
  );
  await writer.update(metaData).set({ table_name: zone() }).where(eq(metaData.id, NOTE));
}

/**
 * After a journey each task stands at its own time: without this they would all move by hours,
 * and with the next change of one for everybody.
 */
export async function followZone(): Promise<void> {
  const before = await noted(database.read);
  if (before !== undefined && before !== zone()) await database.write(noteZone);
}
