import { type Phone, startPhone } from '../../../tests/phone';
import { timeZones, travel } from '../../../tests/timeZones';
import { fromWire, toInstant, toStored, toWire } from './taskTime';

let phone: Phone;
beforeAll(async () => {
  phone = await startPhone('http://localhost:1/api');
});
afterEach(() => {
  jest.useRealTimers();
  travel();
});

test.each([...timeZones, 'Asia/Karachi', 'Pacific/Auckland'])(
  'a task keeps its time in %s',
  (zone) => {
    travel(zone);
    for (const wire of ['2026-01-31T23:30:00', '2026-07-05T00:00:00']) {
      const instant = Date.parse(`${wire}Z`);
      const stored = fromWire(wire);
      // Older databases hold the same.
      expect(stored).toBe(new Date(wire).getTime());
      expect([toInstant(stored), toStored(instant), toWire(stored)]).toEqual([
        instant,
        stored,
        wire,
      ]);
      expect(fromWire(`${wire}Z`)).toBe(stored);
    }
  },
);

test('tasks keep their time on a journey', async () => {
  const due = ['2026-01-15T05:30:00.000Z', '2026-07-15T05:30:00.000Z'];
  travel('America/New_York');
  await phone.database.clear();
  for (const dueDate of due) {
    const form = { name: '', description: '', taskTypeId: 23, durationId: 0, links: [] };
    await phone.addTask({ ...form, dueDate, remindMeDate: dueDate });
  }
  for (const zone of ['Asia/Karachi', 'Pacific/Auckland']) {
    travel(zone);
    await phone.followZone();
    await phone.followZone();
    const tasks = await phone.getTasks();
    expect(tasks.flatMap((task) => [task.dueDate, task.remindMeDate])).toEqual(
      due.flatMap((time) => [time, time]),
    );
  }
});

test('a task that is planned on a journey keeps its time, too, and those before it', async () => {
  const due = ['2026-01-15T05:30:00.000Z', '2026-01-16T05:30:00.000Z'];
  await phone.database.clear();
  for (const [at, zone] of ['America/New_York', 'America/Denver'].entries()) {
    travel(zone);
    const form = { name: '', description: '', taskTypeId: 23, durationId: 0, links: [] };
    const dueDate = due[at] as string;
    await phone.addTask({ ...form, dueDate, remindMeDate: dueDate });
  }
  expect((await phone.getTasks()).map(({ dueDate }) => dueDate)).toEqual(due);
  await phone.followZone();
  expect((await phone.getTasks()).map(({ dueDate }) => dueDate)).toEqual(due);
});

test.each([
  ['America/New_York', '2026-01-15T20:30', '2026-01-16T04:59:00', '2026-01-16T05:01:00'],
  ['America/New_York', '2026-07-15T20:30', '2026-07-16T03:59:00', '2026-07-16T04:01:00'],
  ['Asia/Karachi', '2026-07-15T02:30', '2026-07-15T18:59:00', '2026-07-15T19:01:00'],
  ['Pacific/Auckland', '2026-01-15T08:00', '2026-01-15T10:59:00', '2026-01-15T11:01:00'],
  ['Pacific/Auckland', '2026-07-15T08:00', '2026-07-15T11:59:00', '2026-07-15T12:01:00'],
])('in %s at %s, what is due today ends with the day', async (zone, now, today, tomorrow) => {
  travel(zone);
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
        dueDate: fromWire(due),
      })),
    );
    const links = [{ entityName: 'Cattle', entityId: 1 }];
    await phone.replaceLinks(
      writer,
      tasks.map((task) => ({ task, links })),
    );
  });
  const alerts = await phone.store.dispatch(phone.getActivityAlert());
  expect(alerts.map(({ taskTypeDesc }) => taskTypeDesc)).toEqual([9]);
});
