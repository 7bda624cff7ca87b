import { calvingActivity, milkingSession } from '@/database/tables/activityTables';
import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'empty' });
  phone = await startSyncedPhone(backend);
});
afterAll(() => backend.close());
beforeEach(() => phone.database.clear());

const bar = (id: number, filterOption: number, value = id) => ({
  id,
  filterOption,
  title: `bar ${id}`,
  topPerformingCow: null,
  data: [{ value }],
});

async function pull(...milkingWidgetDtos: object[]) {
  const result = { data: [{ milkingWidgetDtos }] };
  const body = { statusCode: 200, success: true, message: '', errors: [], result };
  backend.faults([{ path: '/dashboard/widget/all-milking-widget', body }]);
  await phone.pullMilkProduction();
}

const bars = async (period: number) =>
  (await phone.getMilkProductionChart())
    .filter(({ filterOption }) => filterOption === period)
    .map(({ sv_id, data }) => [sv_id, data?.[0]?.value]);

test('a pull replaces the bars of a period', async () => {
  await pull(bar(1, 1), { ...bar(2, 1), created_at: 5 }, bar(3, 2));
  await pull(bar(2, 1, 9), bar(4, 1));
  expect(await bars(1)).toEqual([
    [2, 9],
    [4, 4],
  ]);
  expect(await bars(2)).toEqual([[3, 3]]);
  const [changed] = await phone.getMilkProductionChart();
  expect(changed).toMatchObject({ sv_id: 2, created_at: 5 });
});

test('dry cows are sorted by their expected calving date', async () => {
  const now = Date.UTC(2026, 2, 10, 12);
  const cow = { animalTypeId: 2, animalStatusId: 1 };
  const due = (month: number, day: number) => Date.UTC(2026, month - 1, day, 12);
  await phone.database.write(async (writer) => {
    await phone.AnimalManager.insert(writer, [
      { ...cow, sv_id: 5, visualId: 'last day', expectedCalvingDate: due(5, 10) },
      { ...cow, visualId: 'next', expectedCalvingDate: due(3, 11) },
      { ...cow, visualId: 'still milked', expectedCalvingDate: due(5, 11) },
      { ...cow, visualId: 'overdue', expectedCalvingDate: now },
      { ...cow, visualId: 'none' },
      { ...cow, visualId: 'deleted', expectedCalvingDate: due(4, 1), isDeleted: true },
      { ...cow, visualId: 'sold', expectedCalvingDate: due(4, 1), animalStatusId: 3 },
    ]);
    await writer.insert(calvingActivity).values([
      { animalId: 5, activityDate: Date.UTC(2025, 4, 30, 12) },
      { animalId: 5, activityDate: Date.UTC(2024, 4, 1, 12) },
      { animalId: 0, activityDate: Date.UTC(2025, 8, 1, 12) },
    ]);
  });
  const cows = await phone.getDryCows(now);
  expect(cows.map(({ cattleEarTag }) => cattleEarTag)).toEqual(['next', 'last day']);
  expect(cows[0]).toMatchObject({
    lastCalvingDate: '2025-05-11 12:00:00',
    lactationStartDate: '2026-01-11 12:00:00',
    lactationEndDate: '2026-03-10 12:00:00',
  });
  expect(cows[1]).toMatchObject({ lastCalvingDate: '2025-05-30 12:00:00' });
});

test('the dry period starts on the last day of February if the calving date is 30 April', async () => {
  await phone.database.write((writer) =>
    phone.AnimalManager.insert(writer, [
      { animalTypeId: 2, animalStatusId: 1, expectedCalvingDate: Date.UTC(2026, 3, 30, 12) },
    ]),
  );
  expect(await phone.getDryCows(Date.UTC(2026, 1, 28, 11))).toEqual([]);
  expect(await phone.getDryCows(Date.UTC(2026, 1, 28, 12))).toMatchObject([
    { lastCalvingDate: '2025-06-30 12:00:00', lactationStartDate: '2026-02-28 12:00:00' },
  ]);
});

test('cows must be milked again twelve hours after the last milking', async () => {
  const milked = (day: number, hour: number) => Date.UTC(2026, 2, day, hour, 30);
  await phone.database.write(async (writer) => {
    await phone.AnimalManager.insert(
      writer,
      ['a', 'b', 'c', 'sold'].map((visualId, at) => ({
        visualId,
        sv_id: at + 1,
        animalStatusId: at < 3 ? 1 : 3,
      })),
    );
    await writer.insert(milkingSession).values([
      { animalId: 1, activityCreatedOn: milked(1, 6) },
      { animalId: 1, activityCreatedOn: milked(2, 18) },
      { animalId: 2, activityCreatedOn: milked(2, 18) },
      { animalId: 3, activityCreatedOn: milked(2, 6) },
      { animalId: 4, activityCreatedOn: milked(2, 6) },
      { animalId: 0, activityCreatedOn: milked(2, 6) },
    ]);
  });
  const times = await phone.getCowsToMilkByHour();
  expect(
    times.map(({ cattle, ...time }) => ({
      ...time,
      cattle: JSON.parse(cattle).map(({ visualId }: { visualId: string }) => visualId),
    })),
  ).toEqual([
    { dueDate: '2026-03-02T00:00:00', dueTime: 18, count: 1, cattle: ['c'] },
    { dueDate: '2026-03-03T00:00:00', dueTime: 6, count: 2, cattle: ['a', 'b'] },
  ]);
});
