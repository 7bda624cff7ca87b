/*
 * Checks what a newly signed-in phone loads and the files that users export, against the sample
 * data with which the backend starts by default. All tests share one backend and one signed-in
 * owner without a reset, so animals added by one test stay for those after it. Exports are checked
 * by content: spreadsheets are read back as rows of cells, and PDF files are decompressed to find
 * the letters that their fonts contain. The last test replaces the PDF module and leaves it
 * replaced, so tests that need a real report from the backend must come before it.
 */
import { setTimeout } from 'node:timers/promises';
import { inflateSync } from 'node:zlib';
import { readSpreadsheetCells } from '../tests/helpers/readSpreadsheet';
import { type ApiClient, createNewCalfBody, createSignedInClient } from './apiClientForTests';
import { createPdf } from './reports/createPdf';
import { type Backend, startBackend } from './server';

let backend: Backend;
let owner: ApiClient;
beforeAll(async () => {
  backend = await startBackend();
  owner = await createSignedInClient(backend);
});
afterAll(() => backend.close());

/**
 * Ends with the bare name `PerPage`, so that each path can append its own page size, such as
 * "=200" or "=100".
 */
const allChanges = 'ModifiedOn=1970-01-01T00:00:00Z&PageNo=1&PerPage';

// Requests that the app sends after a user has signed in on a new phone, and the path of the list
// in each response.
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
  [`/finance/report?SortBy=ModifiedOn&SortDirection=0&${allChanges}=200`, 'rows'],
  ['/entity-types/get-all', 'entityTypes'],
  ['/account/workers?PerPage=200', 'users'],
  ['/dashboard/widget/all-milking-widget', 'data.0.milkingWidgetDtos'],
  [`/animals?SortBy=modifiedOn&SortDirection=0&${allChanges}=200`, 'animals'],
  [
    `/notification/listing?SortBy=ModifiedOn&SortDirection=0&IncludeUserGenerated=true&${allChanges}=100`,
    'notifications',
  ],
  [
    `/task/get-all?SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true&${allChanges}=200`,
    'tasks',
  ],
  ['/common/Batch-Activiy', ''],
  ['/activities?PerPage=200&PageNo=1', 'activites'],
])('%s returns a list that is not empty', async (path, listPath) => {
  const response = await owner.get(path);
  // Both status values are checked because a rejected request is usually sent with HTTP status 200
  // and shows its failure only in the body.
  expect(response).toMatchObject({ httpStatus: 200, statusCode: 200, success: true, errors: [] });
  // Follows the keys of the path one by one: "0.activityTypes" leads to `result[0].activityTypes`.
  // An empty key is skipped, so `result` itself is then the list.
  const list = listPath.split('.').reduce((part, key) => (key ? part[key] : part), response.result);
  expect(list.length).toBeGreaterThan(0);
});

test('the milk production of last week has a value for each day, an average and the best cow', async () => {
  const { result } = await owner.get('/dashboard/widget/all-milking-widget');
  // The widget returns entries for several filters in one list; those with `filterOption` 1 make
  // up the week, one for each day.
  const lastWeek = result.data[0].milkingWidgetDtos.filter(
    ({ filterOption }: { filterOption: number }) => filterOption === 1,
  );
  expect(lastWeek).toHaveLength(7);
  for (const { data, averageMilk, topPerformingCow } of lastWeek) {
    expect(data[0].value).toBeGreaterThan(500);
    // The average covers the whole week, so the limits are seven times a daily amount: 105 and
    // 280.
    expect(averageMilk).toBeGreaterThan(7 * 15);
    expect(averageMilk).toBeLessThan(7 * 40);
    expect(topPerformingCow).toMatch(/^[A-Z]\d{3}$/);
  }
});

test('default list values and error messages are in the language of the user', async () => {
  const headers = { authorization: owner.authorization, 'accept-language': 'es' };
  // `init` is spread last, so its `headers` replace the default ones as a whole. The POST request
  // below therefore has to repeat the token and the language.
  const send = async (path: string, init = {}) =>
    (await fetch(backend.apiUrl + path, { headers, ...init })).json();
  const [lists] = (await send('/enums?Enums=AnimalStatus')).result;
  expect(lists.enumValues.map(({ name }: { name: string }) => name)).toContain('Vendido');
  const { result } = await send('/animals/view?id=6');
  expect(result).toMatchObject({ animalType: 'Vaca' });
  // Pasture 3 still holds animals in the sample data, so the server refuses to remove it and the
  // data stays unchanged.
  const rejected = await send('/common/pastures/remove', {
    method: 'POST',
    headers: { ...headers, 'content-type': 'application/json' },
    body: JSON.stringify({ id: 3, pastureId: 3 }),
  });
  expect(rejected.errors).toEqual(['Todavía hay animales ahí.']);
});

test('each tutorial has a page, in the language of the user', async () => {
  const { result } = await owner.get('/common/get-knowledge-base');
  const tutorials: { title: string; videoUrl: string }[] = result.flatMap(
    ({ videos }: { videos: object[] }) => videos,
  );
  for (const { title, videoUrl } of tutorials) {
    // Only the language is sent, no token: the pages must open without a sign-in.
    const read = async (language: string) =>
      (await fetch(videoUrl, { headers: { 'accept-language': language } })).text();
    expect(await read('en')).toContain(`<h1>${title}</h1>`);
    // The text must be translated into French, so it must differ from the English text.
    const paragraph = (page: string) => /<p>(.*)<\/p>/.exec(page)?.[1];
    // If neither page had a paragraph, both sides would be `undefined` and the expectation would
    // fail, so missing texts do not pass as translated.
    expect(paragraph(await read('fr'))).not.toBe(paragraph(await read('en')));
  }
  // Without this count, an empty list would skip the loop and the test would pass without checking
  // anything.
  expect(tutorials).toHaveLength(5);
});

/**
 * Returns the letters in a PDF file. A PDF contains numbers of glyphs, which a table in the file
 * maps to letters.
 */
const lettersIn = (file: Uint8Array) =>
  [
    ...Buffer.from(file)
      .toString('latin1')
      .matchAll(/FlateDecode.*?stream\n(.*?)\nendstream/gs),
  ]
    .map(([, compressed = '']) => inflateSync(Buffer.from(compressed, 'latin1')).toString('latin1'))
    .filter((text) => text.includes('beginbfrange'))
    .flatMap((text) => [...text.matchAll(/<([0-9a-f]{4})>/g)])
    .map(([, code = '']) => String.fromCharCode(Number.parseInt(code, 16)));

/** Requests a report as a PDF, and waits until the server has created the file or has failed. */
const createPdfReport = async () => {
  // The response contains only the id of a job, because the server creates the file after it has
  // answered.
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
  // The loop has no limit of its own; a job that never leaves "Processing" ends in the timeout of
  // the test. Success and failure both end the loop, so callers must check `queueState`.
  for (;;) {
    const { result } = await owner.get(`/common/get-background-job-progress?jobId=${jobId}`);
    if (result.queueState !== 'Processing') return result;
    await setTimeout(10);
  }
};

test('spreadsheets and PDF files contain letters of all languages, and no invalid characters', async () => {
  // The tag contains the control character U+0001, which XML does not allow, and three characters
  // that XML must escape. In the sheet, the first is dropped and the others are escaped, which
  // gives `A1 &lt;&amp;&gt;`.
  const [visualId, name] = ['A\u00011 <&>', 'Höhe Tłódź'];
  await owner.post('/animals/add', createNewCalfBody('A2', { name: 'Αγελάδα Nguyễn 奶牛' }));
  await owner.post('/animals/add', createNewCalfBody(visualId, { name, weight: 512.5 }));
  // Uses `fetch` directly because the answer is a file and not the usual JSON object.
  const download = (path: string) =>
    fetch(backend.apiUrl + path, { headers: { authorization: owner.authorization } });
  const sheet = await download(
    '/report/excel/cattle?&skipPagination=true&reportConfigId=1&sortBy=VisualId&sortDirection=1&reportName=Herd&ranchName=Green&generatedBy=Sam',
  );
  expect(sheet.headers.get('content-disposition')).toContain('Herd.xlsx');
  const rows = readSpreadsheetCells(await sheet.bytes());
  // The first rows are the report's name and a line with ranch, date and user. The column titles
  // follow in the fourth row, which is why the weights below are read from index 3.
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
  const weights = await download(
    '/activities/reports/download?RanchName=Green&GeneratedBy=Sam&ActivityName=Weights&ActivityTypeId=3&reportConfigId=103&SortBy=EarTag',
  );
  const [titles, ...weightRows] = readSpreadsheetCells(await weights.bytes()).slice(3);
  expect(titles).toEqual(['Ear Tag', 'Date', 'Weight (lbs)', 'Notes']);
  expect(weightRows.length).toBeGreaterThan(100);
  // A cell that is not a number becomes `NaN`, which also fails this comparison.
  for (const [, , weight] of weightRows) expect(Number(weight)).toBeGreaterThan(50);

  const { queueState, jobResult } = await createPdfReport();
  expect(queueState).toBe('Succeeded');
  // The file is fetched without a token, so its URL must be sufficient by itself.
  const file = await (await fetch(jobResult.URL)).bytes();
  // The letters come from the font tables of the PDF, not from its lines of text, so their order
  // and number say nothing. The expected ones cover the names of both animals.
  expect(lettersIn(file)).toEqual(expect.arrayContaining([...'HöheTłódźΑγελάδαNguyễn奶牛']));
});

test('a PDF contains long notes completely', async () => {
  // The notes have 6,000 characters of ordinary words, then 300 letters without a space at which a
  // line could break. The "Ω" occurs only at the very end, so it is missing from the file if
  // anything cuts the text off.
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

test('the job of a report that could not be created has the state "Failed"', async () => {
  // Keeps the expected error out of the test output and records it for the check below.
  const logged = jest.spyOn(console, 'error').mockImplementation();
  const failure = new Error('out of paper');
  // `doMock` affects only later loads of the module, so the backend must load it while the job
  // runs. The import at the top of the file keeps the real function.
  jest.doMock('./reports/createPdf', () => ({ createPdf: () => Promise.reject(failure) }));
  expect((await createPdfReport()).queueState).toBe('Failed');
  expect(logged).toHaveBeenCalledWith(failure);
  logged.mockRestore();
});
