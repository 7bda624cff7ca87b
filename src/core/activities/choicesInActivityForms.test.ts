import { database } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';
import { store } from '@/store/store';
import { type Backend, startBackend } from '../../../backend/server';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { getAnimalsInGroup, getAnimalsInPasture } from '../animals/animalsByPastureOrGroup';
import { ListValueManager } from '../lists/tableManagers';
import { login } from '../session/signInAndSignUp';
import { getAllActivityType, pullActivityTypes } from './activityTypes';
import { semenCollection } from './kinds/semenCollection';
import { addMaintenanceType, getActivityMaintenanceType } from './pastureMaintenanceTypes';
import { getAllContainer, getContainer } from './semenContainers';

let backend: Backend;

beforeAll(async () => {
  backend = await startBackend({ ranch: 'demo' });
  hardware.current.apiUrl = backend.apiUrl;
  await database.open();
  await store.dispatch(login({ email: 'owner@example.com', password: 'demo-ranch-1' }));
});
afterAll(() => backend.close());

test('a second pull of the activity types adds no duplicates', async () => {
  await pullActivityTypes();
  const types = await getAllActivityType();
  expect(types.length).toBeGreaterThan(20);
  expect(types.map(({ name }) => name)).toEqual(types.map(({ name }) => name).sort());
  expect(types.find(({ sv_id }) => sv_id === 22)).toMatchObject({
    activityKey: 'RecordHeat',
    formKey: 'RecordHeatActivityForm',
    isHidden: false,
  });
  await pullActivityTypes();
  expect(await getAllActivityType()).toHaveLength(types.length);
});

test('a maintenance type that is added online gets a server id at once', async () => {
  const before = await store.dispatch(getActivityMaintenanceType());
  const type = { name: 'a new fence', description: '' };
  const added = await store.dispatch(addMaintenanceType(type));
  expect(added).toMatchObject(type);
  expect(added?.sv_id).toBeGreaterThan(0);
  const after = await store.dispatch(getActivityMaintenanceType());
  expect(after).toHaveLength(before.length + 1);
  expect(after[0]).toMatchObject(type);
  expect(store.getState().activity.maintenanceTypes).toEqual(after);
});

test('a maintenance type that the server rejects is not stored', async () => {
  const before = await store.dispatch(getActivityMaintenanceType());
  const body = { statusCode: 400, success: false, errors: ['Name not allowed'] };
  backend.faults([{ path: '/common/activity-maintenance-types/add', times: 1, body }]);
  const type = { name: 'another fence', description: '' };
  await expect(store.dispatch(addMaintenanceType(type))).rejects.toThrow('Name not allowed');
  expect(await store.dispatch(getActivityMaintenanceType())).toEqual(before);
});

test('the animals of a pasture and of a group are found', async () => {
  await database.write(async (writer) => {
    await writer.insert(animal).values([
      {
        id: 'rhere',
        pastureId: 4,
        cattleGroups: '[{"id":2,"ranch":{"id":1}},{"id":"12","name":"All"}]',
      },
      { id: 'rdeleted', pastureId: 4, cattleGroups: '[{"id":12,"name":"All"}]', isDeleted: true },
      { id: 'rodd', pastureId: 5, cattleGroups: 'no list' },
    ]);
  });
  expect((await getAnimalsInPasture(4)).map(({ id }) => id)).toEqual(['rhere']);
  expect((await getAnimalsInGroup(12)).map(({ id }) => id)).toEqual(['rhere', 'rdeleted']);
  expect(await getAnimalsInGroup(1)).toEqual([]);
});

test('the containers with semen of a bull are found by its server id or local id', async () => {
  const collect = (id: number, animalLocalId: string, containerId: string, container: string) =>
    semenCollection.add({
      userId: 1,
      activityType: 'Semen Collection',
      activityDate: 1000,
      activityCreatedOn: 1000,
      movementDate: 1000,
      notes: '',
      formDataKey: 'SemenCollectionActivityForm',
      activityFormData: [],
      containerId,
      container,
      animals: [{ id, animalLocalId }],
    });
  await collect(7, 'rbull', '1', 'Tank 1');
  await collect(7, 'rbull', '1', 'Tank 1');
  await collect(7, 'rbull', 'rtank', 'Tank 2');
  await collect(0, 'ryoung', '3', 'Tank 3');
  // If the user selects a semen container from the list, the activity contains only the container's
  // id, not its name.
  await database.write((writer) =>
    ListValueManager.insert(writer, [{ sv_id: 4, name: 'Tank 4', entityType: 'SemenContainer' }]),
  );
  await collect(8, 'rother', '4', '');
  expect(await getContainer(7)).toEqual([
    { sv_id: '1', name: 'Tank 1' },
    { sv_id: 'rtank', name: 'Tank 2' },
  ]);
  expect(await getContainer('ryoung')).toEqual([{ sv_id: '3', name: 'Tank 3' }]);
  expect(await getContainer(8)).toEqual([{ sv_id: '4', name: 'Tank 4' }]);

  // The ranch has renamed a container after the semen collection.
  await database.write((writer) =>
    ListValueManager.insert(writer, [{ sv_id: 3, name: 'Tank 5', entityType: 'SemenContainer' }]),
  );
  expect(await getContainer('ryoung')).toEqual([{ sv_id: '3', name: 'Tank 5' }]);
});

test('without a bull, all semen containers are offered except deleted ones', async () => {
  await database.write((writer) =>
    ListValueManager.insert(writer, [
      { sv_id: 6, name: 'Kept tank', entityType: 'SemenContainer' },
      { sv_id: 7, name: 'Deleted tank', entityType: 'SemenContainer', isDelete: 1 },
    ]),
  );
  const offered = (await getAllContainer()).map(({ name }) => name);
  expect(offered).toContain('Kept tank');
  expect(offered).not.toContain('Deleted tank');
});
