import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';
import { setTimeZone } from '../../../tests/helpers/timeZones';

let backend: Backend;
let phone: Phone;
beforeAll(async () => {
  backend = await startBackend({ ranch: { animals: 1, activities: 0 } });
  phone = await startSyncedPhone(backend);
});
afterAll(() => backend.close());
afterEach(() => {
  jest.useRealTimers();
  setTimeZone();
});

const HOUR = 60 * 60_000;
const reminder = { description: '', taskTypeId: 23, durationId: 1601, links: [] };

test.each([
  ['America/Chicago', '2025-03-09', '2025-11-02'],
  ['America/Santiago', '2025-04-06', '2025-09-07'],
  ['Europe/Berlin', '2025-03-30', '2025-10-26'],
  ['Pacific/Auckland', '2025-04-06', '2025-09-28'],
])(
  'tasks around both clock changes in %s keep their time, also on a phone in another time zone',
  async (zone, ...days) => {
    setTimeZone(zone);
    const times = days.flatMap((day) =>
      Array.from({ length: 48 }, (_, hour) => Date.parse(day) + (hour - 11.5) * HOUR),
    );
    for (const dueDate of times) {
      const name = `${zone} ${new Date(dueDate).toISOString()}`;
      await phone.addTask({ ...reminder, name, dueDate, remindMeDate: dueDate - HOUR });
    }
    const tasksOfZone = async (on: Phone) =>
      (await on.getTasks())
        .filter(({ name }) => name?.startsWith(zone))
        .map(({ name, dueDate, remindMeDate }) => [name, `${zone} ${dueDate}`, remindMeDate])
        .sort();
    const expected = times
      .map((time) => new Date(time).toISOString())
      .map((time) => [
        `${zone} ${time}`,
        `${zone} ${time}`,
        new Date(Date.parse(time) - HOUR).toISOString(),
      ]);
    expect(await tasksOfZone(phone)).toEqual(expected);
    await sync(phone);
    setTimeZone('Asia/Karachi');
    const other = await startSyncedPhone(backend);
    expect([await tasksOfZone(phone), await tasksOfZone(other)]).toEqual([expected, expected]);

    const notifications = (await other.NotificationManager.all()).filter(({ taskName }) =>
      taskName?.startsWith(zone),
    );
    expect(notifications.map(({ dueDate, created_at }) => [dueDate, created_at]).sort()).toEqual(
      times.map((time) => [time, time - HOUR]),
    );
  },
);

test.each([
  ['America/New_York', '2026-01-15T20:30', '2026-01-16T04:59:00', '2026-01-16T05:01:00'],
  ['America/New_York', '2026-07-15T20:30', '2026-07-16T03:59:00', '2026-07-16T04:01:00'],
  ['Asia/Karachi', '2026-07-15T02:30', '2026-07-15T18:59:00', '2026-07-15T19:01:00'],
  ['Pacific/Auckland', '2026-01-15T08:00', '2026-01-15T10:59:00', '2026-01-15T11:01:00'],
  ['Pacific/Auckland', '2026-07-15T08:00', '2026-07-15T11:59:00', '2026-07-15T12:01:00'],
])(
  'in %s at %s, alerts include tasks due today and not tomorrow',
  async (zone, now, today, tomorrow) => {
    setTimeZone(zone);
    jest.useFakeTimers({ now: new Date(now), advanceTimers: true });
    await phone.database.clear();
    await phone.database.write(async (writer) => {
      await phone.AnimalManager.insert(writer, [{ sv_id: 1, animalStatusId: 1 }]);
      const tasks = await phone.TaskManager.insert(
        writer,
        [today, tomorrow].map((due, at) => ({
          sv_id: at + 1,
          isSystemGenerated: 1,
          taskTypeDesc: ['9', '11'][at],
          dueDate: Date.parse(`${due}Z`),
        })),
      );
      const links = [{ entityName: 'Cattle', entityId: 1 }];
      await phone.replaceTaskLinks(
        writer,
        tasks.map((task) => ({ task, links })),
      );
    });
    const alerts = await phone.store.dispatch(phone.getActivityAlert());
    expect(alerts.map(({ taskTypeDesc }) => taskTypeDesc)).toEqual([9]);
  },
);
