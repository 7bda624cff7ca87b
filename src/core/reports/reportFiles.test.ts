import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone } from '../../../tests/helpers/phone';

const mockSaved: { address: string; name: string; headers?: Record<string, string> }[] = [];
jest.mock('@/platform/downloadFile', () => ({
  downloadFile: async (download: (typeof mockSaved)[number]) => void mockSaved.push(download),
}));

let backend: Backend;
let phone: Phone;

beforeAll(async () => {
  backend = await startBackend({ ranch: { animals: 3, activities: 0 } });
  phone = await startSyncedPhone(backend);
});
afterAll(() => backend.close());

const report = { id: 1, name: 'Salers & Co: "2026/27"', url: '/reports' };
const author = { ranch: 'Hill & Dale', user: 'Ana Ruiz' };

test.each([{ type: 'cattle' as const }, { type: 'activities' as const, activityTypeId: 10 }])(
  'a spreadsheet of $type is saved under any name, even if the token has expired',
  async (kind) => {
    backend.expireTokens();
    await phone.saveSpreadsheet({ ...report, ...kind }, author);
    const { address, name, headers } = mockSaved.at(-1) ?? { address: '', name: '' };
    expect(name).toBe('Salers & Co- -2026-27-.xlsx');
    expect(address).toMatch(/=Hill%20%26%20Dale&.*=Ana%20Ruiz/);
    if (kind.type === 'activities') expect(address).toMatch(/ActivityTypeId=10&/);
    const answer = await fetch(address, { headers });
    expect([answer.status, answer.headers.get('content-type')]).toEqual([
      200,
      expect.stringContaining('spreadsheet'),
    ]);
  },
);

test('a spreadsheet is saved even if the user may not read the report’s pages', async () => {
  const before = mockSaved.length;
  backend.faults([{ path: '/report/cattle', times: 1, status: 403 }]);
  await phone.saveSpreadsheet({ ...report, type: 'cattle' }, author);
  expect(mockSaved).toHaveLength(before + 1);
});

test('a second PDF request does not register the device again', async () => {
  const registered = () =>
    backend.requests().filter(({ path }) => path === '/account/add-device-detail').length;
  await phone.store.dispatch(phone.registerForPushNotifications());
  const before = registered();
  expect(before).toBeGreaterThan(0);
  await phone.store.dispatch(phone.registerForPushNotifications());
  expect(registered()).toBe(before);
});

test('a PDF is requested, and its progress shows success or failure', async () => {
  const cattleReport = { ...report, type: 'cattle' as const };
  expect(await phone.canExportAsPdf(cattleReport)).toBe(true);
  const job = await phone.startPdfJob(cattleReport);
  let progress = await phone.getPdfCreationStatus(job);
  while (!progress.address) progress = await phone.getPdfCreationStatus(job);
  expect((await fetch(progress.address)).status).toBe(200);
  const body = { statusCode: 200, success: true, message: '', errors: [] };
  const result = { queueState: 'Failed', jobResult: null };
  backend.faults([
    { path: '/common/get-background-job-progress', times: 1, body: { ...body, result } },
  ]);
  expect(await phone.getPdfCreationStatus(job)).toMatchObject({ failed: true });
});
