import { setTimeout } from 'node:timers/promises';
import { inflateSync } from 'node:zlib';
import { cellsIn } from '../tests/helpers/spreadsheet';
import { type ApiClient, newCalfBody, signIn } from './client';
import { createPdf } from './reports/pdf';
import { type Backend, startBackend } from './server';

let backend: Backend;
let owner: ApiClient;
beforeAll(async () => {
  backend = await startBackend();
  owner = await signIn(backend);
});
afterAll(() => backend.close());

const everything = 'ModifiedOn=1970-01-01T00:00:00Z&PageNo=1&PerPage';

/** What the application asks for after the first sign-in, and where it finds the list in the answer. */
test.each([
  ['/account/ranch/preferences', ''],
  ['/enums?Enums=TaskType&Enums=ActivityPurpose&Enums=BirthingEase', ''],
  ['/common/ranches', ''],
  ['/common/get-eartag-colors', 'colors'],
  ['/common/pastures', ''],
  ['/common/cattle-groups', ''],
  ['/activities-types', '0.activityTypes'],
  ['/activities/get-all-reports', ''],
  ['/reports/get-by-category?&reportTypeId=1', ''],
  ['/form', ''],
  ['/common/activity-maintenance-types', ''],
  ['/account/user?platformTypeId=401', 'claims'],
  ['/finance/finance-type-details', 'incomeDetails'],
  [`/finance/report?SortBy=ModifiedOn&SortDirection=0&${everything}=200`, 'rows'],
  ['/entity-types/get-all', 'entityTypes'],
  ['/account/workers?PerPage=200', 'users'],
  ['/dashboard/widget/all-milking-widget', 'data.0.milkingWidgetDtos'],
  [`/animals?SortBy=modifiedOn&SortDirection=0&${everything}=200`, 'animals'],
  [
    `/notification/listing?SortBy=ModifiedOn&SortDirection=0&IncludeUserGenerated=true&${everything}=100`,
    'notifications',
  ],
  [
    `/task/get-all?SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true&${everything}=200`,
    'tasks',
  ],
  ['/common/Batch-Activiy', ''],
  ['/activities?PerPage=200&PageNo=1', 'activites'],
])('%s', async (path, place) => {
  const answer = await owner.get(path);
  expect(answer).toMatchObject({ httpStatus: 200, statusCode: 200, success: true, errors: [] });
  const list = place.split('.').reduce((part, key) => (key ? part[key] : part), answer.result);
  expect(list.length).toBeGreaterThan(0);
});

test('the week so far has its milk, day by day, and its best cow', async () => {
  const { result } = await owner.get('/dashboard/widget/all-milking-widget');
  const lastWeek = result.data[0].milkingWidgetDtos.filter(
    ({ filterOption }: { filterOption: number }) => filterOption === 1,
  );
  expect(lastWeek).toHaveLength(7);
  for (const { data, averageMilk, topPerformingCow } of lastWeek) {
    expect(data[0].value).toBeGreaterThan(500);
    expect(averageMilk).toBeGreaterThan(7 * 15);
    expect(averageMilk).toBeLessThan(7 * 40);
    expect(topPerformingCow).toMatch(/^[A-Z]\d{3}$/);
  }
});

test('what every ranch starts with is said in the language of who asks, refusals too', async () => {
  const headers = { authorization: owner.authorization, 'accept-language': 'es' };
  const ask = async (path: string, init = {}) =>
    (await fetch(backend.apiUrl + path, { headers, ...init })).json();
  const [lists] = (await ask('/enums?Enums=AnimalStatus')).result;
  expect(lists.enumValues.map(({ name }: { name: string }) => name)).toContain('Vendido');
  const { result } = await ask('/animals/view?id=6');
  expect(result).toMatchObject({ animalType: 'Vaca' });
  const refused = await ask('/common/pastures/remove', {
    method: 'POST',
    headers: { ...headers, 'content-type': 'application/json' },
    body: JSON.stringify({ id: 3, pastureId: 3 }),
  });
  expect(refused.errors).toEqual(['Todavía hay animales ahí.']);
});

test('each tutorial is a page of its own, in the language of who reads it', async () => {
  const { result } = await owner.get('/common/get-knowledge-base');
  const films: { title: string; videoUrl: string }[] = result.flatMap(
    ({ videos }: { videos: object[] }) => videos,
  );
  for (const { title, videoUrl } of films) {
    const read = async (language: string) =>
      (await fetch(videoUrl, { headers: { 'accept-language': language } })).text();
    expect(await read('en')).toContain(`<h1>${title}</h1>`);
    // No text of it is left in English.
    const words = (page: string) => /<p>(.*)<\/p>/.exec(page)?.[1];
    expect(words(await read('fr'))).not.toBe(words(await read('en')));
  }
  expect(films).toHaveLength(5);
});

/** What a PDF says about its letters, which it draws by numbers of its own. */
const lettersIn = (file: Uint8Array) =>
  [
    ...Buffer.from(file)
      .toString('latin1')
      .matchAll(/FlateDecode.*?stream\n(.*?)\nendstream/gs),
  ]
    .map(([, packed = '']) => inflateSync(Buffer.from(packed, 'latin1')).toString('latin1'))
    .filter((text) => text.includes('beginbfrange'))
    .flatMap((text) => [...text.matchAll(/<([0-9a-f]{4})>/g)])
    .map(([, code = '']) => String.fromCharCode(Number.parseInt(code, 16)));

/** Waits until it is written, or never will be. */
const orderPdf = async () => {
  const { result: jobId } = await owner.post('/report/pdf', {
    reportId: 1,
    reportName: 'Herd',
    url: '/report/cattle',
    searchFilter: '',
    sortBy: 'VisualId',
    sortDirection: 1,
    filterJson: '{}',
    reportType: '',
    notificationParams: { reportId: 1 },
  });
  for (;;) {
    const { result } = await owner.get(`/common/get-background-job-progress?jobId=${jobId}`);
    if (result.queueState !== 'Processing') return result;
    await setTimeout(10);
  }
};

test('reports come as files that other programs open, with every letter and no stray sign', async () => {
  const [visualId, name] = ['A\u00011 <&>', 'Höhe Tłódź'];
  await owner.post('/animals/add', newCalfBody('A2', { name: 'Αγελάδα Nguyễn 奶牛' }));
  await owner.post('/animals/add', newCalfBody(visualId, { name, weight: 512.5 }));
  const ask = (path: string) =>
    fetch(backend.apiUrl + path, { headers: { authorization: owner.authorization } });
  const sheet = await ask(
    '/report/excel/cattle?&skipPagination=true&reportConfigId=1&sortBy=VisualId&sortDirection=1&reportName=Herd&ranchName=Green&generatedBy=Sam',
  );
  expect(sheet.headers.get('content-disposition')).toContain('Herd.xlsx');
  const rows = cellsIn(await sheet.bytes());
  expect(rows.slice(0, 2)).toEqual([['Herd'], [expect.stringMatching(/^Green · [-\d]+ · Sam$/)]]);
  expect(rows[3]?.[0]).toBe('Ear Tag');
  expect(rows.find((cells) => cells.includes(name))).toEqual([
    'A1 &lt;&amp;&gt;',
    name,
    'Calf',
    'Holstein',
    'Active',
    '2026-01-05',
    '512.50',
  ]);
  const weights = await ask(
    '/activities/reports/download?RanchName=Green&GeneratedBy=Sam&ActivityName=Weights&ActivityTypeId=3&reportConfigId=103&SortBy=EarTag',
  );
  const [titles, ...weighed] = cellsIn(await weights.bytes()).slice(3);
  expect(titles).toEqual(['Ear Tag', 'Date', 'Weight (lbs)', 'Notes']);
  expect(weighed.length).toBeGreaterThan(100);
  for (const [, , weight] of weighed) expect(Number(weight)).toBeGreaterThan(50);

  const { queueState, jobResult } = await orderPdf();
  expect(queueState).toBe('Succeeded');
  const file = await (await fetch(jobResult.URL)).bytes();
  expect(lettersIn(file)).toEqual(expect.arrayContaining([...'HöheTłódźΑγελάδαNguyễn奶牛']));
});

test('a PDF holds long notes to their last letter', async () => {
  const notes = `${'Left her feed. '.repeat(400)}\n${'W'.repeat(300)}Ω`;
  const file = await createPdf({
    title: 'Notes',
    origin: '',
    rows: [
      ['Date', 'Notes'],
      ['', notes],
    ],
  });
  expect(lettersIn(file)).toContain('Ω');
});

test('who waits for a report that could not be written is told so', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  const failure = new Error('out of paper');
  jest.doMock('./reports/pdf', () => ({ createPdf: () => Promise.reject(failure) }));
  expect((await orderPdf()).queueState).toBe('Failed');
  expect(logged).toHaveBeenCalledWith(failure);
  logged.mockRestore();
});
