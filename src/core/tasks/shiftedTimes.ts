import { eq } from 'drizzle-orm';
import { database, type Reader, type Writer } from '@/database/database';
import { metaData } from '@/database/tables/session';
import { watermarks } from '@/database/watermarks';
import { device } from '@/platform/device';
import { TaskManager } from './table';

// The dates of tasks are instants. Earlier versions stored them shifted: a clock in the device's zone,
// asked for a stored value, showed the time in Greenwich. No clock shows the hour that is left out when
// summer time begins, so what was due in it moved by an hour.

/** Names the zone whose clocks tell the times of tasks. It has no stamp: the back end does not hear of it. */
const NOTE = 'time zone of tasks';
/** Where stored values are the instants themselves. */
const GREENWICH = 'UTC';

async function notedZone(reader: Reader) {
  const [note] = await reader.select().from(metaData).where(eq(metaData.id, NOTE));
  return note?.table_name;
}

/** What clocks in a zone show at an instant, as if it were Greenwich. */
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
    // Not every engine can take a date apart by itself.
    const [month = 0, ...rest] = (clock.format(instant).match(/\d+/g) ?? []).map(Number);
    const [day, year = 0, ...time] = rest;
    return Date.UTC(year, month - 1, day, ...time);
  };
}

/** To be called before a task is stored for the first time: an empty database has no note, and neither has an old one. */
export async function straightenTimes(writer: Writer): Promise<void> {
  const zone = await notedZone(writer);
  if (zone === GREENWICH) return;
  const tasks = await TaskManager.where(undefined, writer);
  if (tasks.length > 0) {
    const instantOf = clockIn(zone ?? device.timeZone);
    await TaskManager.patchEach(
      writer,
      tasks.map(({ id, dueDate, remindMeDate }) => ({
        id,
        dueDate: instantOf(dueDate),
        remindMeDate: instantOf(remindMeDate),
      })),
    );
    // Those that had moved come again as the back end has them.
    await watermarks.rewind(writer, 'calendars', 0);
  }
  const note = { table_name: GREENWICH };
  await writer
    .insert(metaData)
    .values({ id: NOTE, ...note })
    .onConflictDoUpdate({ target: metaData.id, set: note });
}

/** For a database that an earlier version has filled. */
export async function straightenOldTimes(): Promise<void> {
  if ((await notedZone(database.read)) !== GREENWICH) await database.write(straightenTimes);
}
