import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startPhone, startSyncedPhone, sync } from '../../../tests/helpers/phone';

let backend: Backend;
beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
});
afterAll(() => backend.close());

const ADD = '/common/activity-maintenance-types/add';
const DONE = new Date('2026-03-10T09:00:00Z');

const maintain = (
  { syncedActivityKindsByName: kindsByName }: Phone,
  maintenanceTypeLocalId: string,
) =>
  kindsByName.pastureMaintenance.add({
    ...{ userId: 1, activityType: 'Location Maintenance', notes: '', pastures: [1] },
    ...{ activityDate: DONE, activityCreatedOn: DONE, paymentDate: DONE },
    ...{ maintenanceStartDate: DONE, maintenanceEndDate: DONE, activityContactId: 1 },
    ...{ maintenanceCost: 0, priceUnitId: 5, financeAgentId: 0, financeAgentLocalId: '' },
    ...{ maintenanceTypeId: 0, maintenanceTypeLocalId },
  });

test('a maintenance type that was added offline is kept after a restart and sent once, before activities that refer to it', async () => {
  const first = await startSyncedPhone(backend);
  first.hardware.setConnected(false);
  const type = { name: 'Bridge Repair', description: '' };
  const added = await first.addNewMaintenanceType(type);
  await maintain(first, added?.id ?? '');

  const phone = await startPhone(backend.apiUrl, first.hardware.current);
  const [row] = await phone.syncedActivityKindsByName.pastureMaintenance.manager.pending();
  const { facts } = await phone.getActivityDetails(row as never, String, {} as never);
  expect(facts.map(({ value }) => value)).toContain(type.name);

  phone.hardware.setConnected(true);
  backend.faults([{ path: ADD, drop: 'answer' }]);
  await sync(phone);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
  expect(backend.requests().filter(({ path }) => path === ADD)).toHaveLength(1);

  const other = await startSyncedPhone(backend);
  const types = (await other.MaintenanceTypeManager.all()).filter(({ name }) => name === type.name);
  expect(types).toHaveLength(1);
  const sent = await phone.syncedActivityKindsByName.pastureMaintenance.manager.byLocalId(
    row?.id ?? '',
  );
  const seen = await other.syncedActivityKindsByName.pastureMaintenance.manager.byServerId(
    sent?.sv_id ?? 0,
  );
  expect(seen?.maintenanceTypeId).toBe(types[0]?.sv_id);
});

test('a maintenance type that another user has just added is not added again', async () => {
  backend.faults([]);
  const [phone, other] = [await startSyncedPhone(backend), await startSyncedPhone(backend)];
  const added = await other.addNewMaintenanceType({ name: 'Gate Repair', description: '' });
  const requestCount = backend.requests().filter(({ path }) => path === ADD).length;
  const found = await phone.addNewMaintenanceType({ name: 'gate repair', description: '' });
  expect(found?.sv_id).toBe(added?.sv_id);
  expect(backend.requests().filter(({ path }) => path === ADD)).toHaveLength(requestCount);
});
