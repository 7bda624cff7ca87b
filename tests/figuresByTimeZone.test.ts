import { initialFormValues } from '@/components/serverDefinedForm/computedValues';
import type { FormValues } from '@/components/serverDefinedForm/fieldRules';
import { parseFormDefinition } from '@/components/serverDefinedForm/parseFormDefinition';
import { toActivityFormData } from '@/components/serverDefinedForm/toActivityFormData';
import { type ActivityKind, activityKinds } from '@/constants/activityKinds';
import {
  createApiClient,
  createSignedInClient,
  DEMO_OWNER_LOGIN,
} from '../backend/apiClientForTests';
import { type Backend, startBackend } from '../backend/server';
import { type Phone, startSyncedPhone, sync } from './helpers/phone';
import { readSpreadsheetCells } from './helpers/readSpreadsheet';
import { setTimeZone } from './helpers/timeZones';

// Compares milk figures, reports and task reminders with values that this test computes itself, in
// three time zones, shortly before and after New Year.

const NEW_YEARS_EVE = '2026-12-31T23:40';
const NEW_YEAR = '2027-01-01T00:40';

/**
 * Test data: milking sessions with the local time, the litres per cow and the ear tags of the cows.
 */
const MILKINGS: [at: string, liters: number, ...cows: string[]][] = [
  ['2025-12-31T23:50', 90, 'A'],
  ['2026-01-01T00:10', 11, 'A'],
  ['2026-03-31T23:55', 7.5, 'B'],
  ['2026-10-31T23:55', 13, 'C'],
  ['2026-11-01T00:05', 20, 'A'],
  ['2026-11-07T23:30', 14.25, 'B'],
  ['2026-11-08T06:00', 15, 'B'],
  ['2026-11-30T23:55', 18, 'A', 'B'],
  ['2026-12-01T00:05', 5, 'C'],
  ['2026-12-20T23:45', 19, 'C'],
  ['2026-12-21T00:15', 20, 'A'],
  ['2026-12-22T06:00', 15, 'B'],
  ['2026-12-22T18:00', 15, 'B'],
  ['2026-12-27T23:50', 9, 'A', 'C'],
  ['2026-12-28T00:10', 10.1, 'C'],
  ['2026-12-31T22:30', 8, 'A', 'B', 'C'],
];

/**
 * Test data: activities for three cows, with the form values and the expected cells of each cow's
 * row in the report. `Cost` is the total of all cows.
 */
const ACTIVITIES: [kind: ActivityKind, form: Record<string, string | number>, row: string[]][] = [
  [
    'treatment',
    {
      ActivityDiagnosisId: 'Ketosis',
      ActivityMedicationId: 'Ceftiofur',
      Dosage: '2 ml',
      Cost: 100,
    },
    ['Ketosis', 'Ceftiofur', '2 ml', '33.33'],
  ],
  ['vaccination', { VaccineId: 'BVD-IBR' }, ['BVD-IBR']],
  [
    'feeding',
    { ActivityFeedTypeId: 'Corn Silage', QuantityFeed: 30, Cost: 50 },
    ['Corn Silage', '10', '16.67'],
  ],
  ['recordHeat', { ActivityEstrusDetectionId: 'Tail Paint' }, ['Tail Paint']],
  [
    'breedingSoundnessExam',
    { ResultId: 'Deferred', FindingId: 'Lameness' },
    ['Deferred', 'Lameness'],
  ],
  ['observation', { ObservationTypeId: 'Injury', SeverityStatusId: 'Mild' }, ['Injury']],
];

const TASKS: [name: string, remindAt: string, worker: 'Sam' | 'Ann'][] = [
  ['fence', '2026-12-31T23:10', 'Sam'],
  ['gate', '2026-12-31T23:20', 'Ann'],
  ['trough', '2027-01-01T00:20', 'Sam'],
  ['barn', '2027-01-01T00:50', 'Sam'],
];

const pad = (number: number) => String(number).padStart(2, '0');

/** Computes the bars, the average per cow and the best cow for each of the four chart periods. */
const expectedMilk = (now: string) => {
  const noon = Date.parse(`${now.slice(0, 10)}T12:00Z`);
  const daysAgo = (days: number) => new Date(noon - days * 86_400_000).toISOString().slice(0, 10);
  const sinceMonday = (new Date(noon).getUTCDay() + 6) % 7;
  const lastMonth = daysAgo(Number(now.slice(8, 10))).slice(0, 7);
  const weekOf = (day: string) => Math.ceil(Number(day.slice(8)) / 7);
  const periods: [count: number, isIn: (day: string, bar: number) => boolean][] = [
    [7, (day, bar) => day === daysAgo(sinceMonday + 7 - bar)],
    [7, (day, bar) => day === daysAgo(sinceMonday - bar)],
    [5, (day, bar) => day.startsWith(lastMonth) && weekOf(day) === bar + 1],
    [12, (day, bar) => day.startsWith(`${now.slice(0, 4)}-${pad(bar + 1)}`)],
  ];
  return periods.map(([count, isIn]) => {
    const cows: Record<string, number> = {};
    const bars = Array.from({ length: count }, (_, bar) => {
      let liters = 0;
      for (const [at, litersPerCow, ...cowTags] of MILKINGS) {
        if (!isIn(at.slice(0, 10), bar)) continue;
        for (const cow of cowTags) {
          cows[cow] = (cows[cow] ?? 0) + litersPerCow;
          liters += litersPerCow;
        }
      }
      return liters.toFixed(1);
    });
    const bestCow = Object.entries(cows).sort(([, one], [, other]) => other - one)[0];
    const total = Object.values(cows).reduce((sum, liters) => sum + liters, 0);
    const mean = total / Math.max(1, Object.keys(cows).length);
    return {
      bars,
      mean: mean.toFixed(1),
      bestCow: bestCow ? `${bestCow[0]} ${bestCow[1].toFixed(1)}` : 'none',
    };
  });
};

const readMilkFigures = async (phone: Phone) => {
  const figures = await phone.getMilkProductionChart();
  return [1, 2, 3, 4].map((period) => {
    const bars = figures.filter(({ filterOption }) => filterOption === period);
    const { averageMilk, topPerformingCow: tag, topPerformingCowMilkYield: liters } = bars[0] ?? {};
    return {
      bars: bars.map(({ data }) => data?.[0]?.value.toFixed(1)),
      mean: averageMilk?.toFixed(1),
      bestCow: tag ? `${tag} ${liters?.toFixed(1)}` : 'none',
    };
  });
};

/** Records an activity with the values that its form screen would store. */
const record = async (
  phone: Phone,
  kind: ActivityKind,
  at: string,
  tags: string[],
  fieldValues: Record<string, string | number>,
) => {
  const { formKey = '', name } = activityKinds[kind] as { formKey?: string; name: string };
  const definition = (await phone.FormManager.all()).find(({ dataKey }) => dataKey === formKey);
  const form = parseFormDefinition({ dataKey: formKey, forms: definition?.forms ?? [] });
  const values: FormValues = {};
  const listFields = new Set<string>();
  for (const [key, answer] of Object.entries(fieldValues)) {
    const field = form.fields.find(({ dataKey }) => dataKey === key);
    const option = field?.selectionValues.find((one) => one.name === answer);
    values[key] = option?.id ?? (typeof answer === 'number' ? answer / tags.length : answer);
    if (option && !field?.allowAddMore) listFields.add(key);
  }
  const date = new Date(at);
  const formValues = {
    ...initialFormValues(form),
    ActivityDate: date,
    PaymentDate: date,
    ...values,
  };
  const herd = await phone.AnimalManager.all();
  await phone.syncedActivityKindsByName[kind].add({
    userId: 1,
    activityType: name,
    formDataKey: formKey,
    activityDate: date,
    movementDate: date,
    activityCreatedOn: date,
    notes: '',
    animals: tags.map((tag) => {
      const { id, sv_id } = herd.find(({ visualId }) => visualId === tag) ?? { id: '', sv_id: 0 };
      return { id: sv_id, animalLocalId: id };
    }),
    activityFormData: toActivityFormData(form, formValues, listFields),
  } as never);
};

const ANN = { fullName: 'Ann Lee', email: 'ann@example.com', role: 2, languageId: 1 };

/** Adds a worker named Ann. Returns her user id and credentials. */
const invite = async (backend: Backend) => {
  const owner = await createSignedInClient(backend);
  const { result } = await owner.post('/account/add/worker/apps-flyer-v2', ANN);
  const link = new URL(backend.mails().at(-1)?.link ?? '');
  await createApiClient(backend.apiUrl).post('/account/worker/confirm', {
    password: 'hay',
    fullName: ANN.fullName,
    languageId: 1,
    token: link.searchParams.get('token'),
    userId: result.id,
  });
  return { id: result.id as number, login: { email: ANN.email, password: 'hay' } };
};

const setClock = (at: string) =>
  jest.useFakeTimers({
    now: new Date(at),
    doNotFake: [
      ...(['nextTick', 'setImmediate', 'clearImmediate', 'queueMicrotask', 'hrtime'] as const),
      ...(['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance'] as const),
    ],
  });

let backend: Backend | undefined;
afterEach(async () => {
  await backend?.close();
  jest.useRealTimers();
  setTimeZone();
});

test.each(['America/Denver', 'Pacific/Auckland', 'America/Chicago'])(
  'in %s, milk figures, reports and reminders match the records',
  async (zone) => {
    setTimeZone(zone);
    setClock(NEW_YEARS_EVE);
    backend = await startBackend({ ranch: 'empty' });
    const ann = await invite(backend);
    const phone = await startSyncedPhone(backend);
    await phone.database.write((writer) =>
      phone.AnimalManager.insert(
        writer,
        ['A', 'B', 'C'].map((visualId) => ({ visualId, animalTypeId: 2, animalStatusId: 1 })),
      ),
    );
    await sync(phone);
    for (const [at, liters, ...cows] of MILKINGS) {
      const MilkYield = liters * cows.length;
      await record(phone, 'milkingSession', at, cows, { MilkYield });
    }
    for (const [kind, fieldValues] of ACTIVITIES)
      await record(phone, kind, NEW_YEARS_EVE, ['A', 'B', 'C'], fieldValues);
    for (const [name, remindAt, user] of TASKS) {
      await phone.addTask({
        name,
        description: '',
        taskTypeId: 23,
        dueDate: new Date(remindAt).getTime() + 3_600_000,
        remindMeDate: new Date(remindAt).getTime(),
        durationId: 1601,
        links: [{ entityName: 'ApplicationUser', entityId: user === 'Ann' ? ann.id : 1 }],
      });
    }
    await sync(phone);
    expect(await phone.findUnsentRecords()).toEqual([]);
    expect(await readMilkFigures(phone)).toEqual(expectedMilk(NEW_YEARS_EVE));

    const { authorization } = await createSignedInClient(backend, DEMO_OWNER_LOGIN);
    for (const [kind, , row] of ACTIVITIES) {
      const { id } = activityKinds[kind];
      const query = `RanchName=R&GeneratedBy=S&ActivityName=N&ActivityTypeId=${id}&reportConfigId=${100 + id}&SortBy=EarTag`;
      const answer = await fetch(`${backend.apiUrl}/activities/reports/download?${query}`, {
        headers: { authorization, 'X-TimeZone': zone },
      });
      const rows = readSpreadsheetCells(await answer.bytes()).slice(-3);
      const day = NEW_YEARS_EVE.slice(0, 10);
      expect(rows).toEqual(['A', 'B', 'C'].map((tag) => [tag, day, ...row]));
    }

    const annsPhone = await startSyncedPhone(backend, ann.login);
    for (const now of [NEW_YEARS_EVE, NEW_YEAR]) {
      setClock(now);
      // Nothing was recorded since the previous check. Only the simulated date has changed.
      await sync(phone);
      await sync(annsPhone);
      expect(await readMilkFigures(phone)).toEqual(expectedMilk(now));
      for (const [user, userPhone] of [
        ['Sam', phone],
        ['Ann', annsPhone],
      ] as const) {
        const due = TASKS.filter(([, at, assignee]) => assignee === user && at <= now);
        const notifiedTasks = (await userPhone.getNotificationsPage(1)).map(
          ({ taskName }) => taskName,
        );
        expect(notifiedTasks.sort()).toEqual(due.map(([name]) => name).sort());
      }
    }
  },
);
