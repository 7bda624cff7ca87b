import { animalTypeIds, statusIds } from '@/constants/animals';
import { ActivityTypeManager } from '@/core/activities/activityTypes';
import * as animals from '@/core/animals/pull';
import { AnimalManager } from '@/core/animals/tableManager';
import { completeNotification } from '@/core/notifications/listAndMarkNotifications';
import * as notifications from '@/core/notifications/pull';
import { NotificationManager } from '@/core/notifications/tableManager';
import { ignoreActivityAlert } from '@/core/tasks/completeOrIgnoreTasksOfAnimals';
import { TaskManager } from '@/core/tasks/tableManagers';
import { replaceTaskLinks } from '@/core/tasks/taskLinks';
import { database } from '@/database/database';
import { openActivityForm, openScreenByName } from '@/screens/navigation';
import { store } from '@/store/store';
import { sync } from '@/sync/sync';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { openPushNotification } from './openPushNotification';

jest.mock('@/screens/navigation', () => ({
  openActivityForm: jest.fn(),
  openScreenByName: jest.fn(),
}));
jest.mock('@/sync/sync', () => ({ sync: jest.fn() }));
const opened = jest.mocked(openScreenByName);

beforeAll(async () => {
  jest.spyOn(console, 'log').mockImplementation();
  hardware.current.apiUrl = 'https://ranch.example/api';
  hardware.setConnected(false);
  await database.open();
  await database.write(async (writer) => {
    const { Active, Dead } = statusIds;
    await AnimalManager.insertOnly(
      writer,
      [3, 5, 4, 6].map((sv_id) => ({
        sv_id,
        animalTypeId: animalTypeIds.Bull,
        animalStatusId: sv_id === 6 ? Dead : Active,
      })),
    );
    await ActivityTypeManager.insertOnly(writer, [{ sv_id: 9, activityKey: 'WeaningActivity' }]);
    const animalIdsByNotification = [[3], [3, 4, 5, 6, 8], [3, 4, 5]];
    await NotificationManager.insertOnly(
      writer,
      animalIdsByNotification.map((animals, at) => ({
        sv_id: at + 1,
        activityTypeId: '9',
        taskStatus: 1,
        animals: animals.map((id) => ({ id, visualId: '', colorId: 0, colorCode: '' })),
      })),
    );
  });
});
beforeEach(() => opened.mockClear());

const tap = (data: object) => openPushNotification({ ...data }, store.dispatch);

test('opens a due activity with its living animals in order, and marks the notification as read', async () => {
  const dataList = JSON.stringify([4, 8, 5, 6, 3, 4].map((Id) => ({ Id })));
  store.dispatch({ type: 'ASSERT_FILTERS', payload: { STATUS: [1] } });
  await tap({ notificationTypeId: 7, activityTypeId: 9, dataList });
  // The animal list can be open below the activity, so it must keep its filters.
  expect(store.getState().animal.animalFilters.STATUS).toEqual([1]);
  const [activity, params] = jest.mocked(openActivityForm).mock.lastCall ?? [];
  expect(activity?.activityKey).toBe('WeaningActivity');
  expect(params).toMatchObject({
    animalIds: [4, 5, 3],
    selectedAnimals: [{ sv_id: 4 }, { sv_id: 5 }, { sv_id: 3 }],
    notificationId: 2,
  });
  const read = (await NotificationManager.all()).filter(({ isRead }) => isRead);
  expect(read.map(({ sv_id }) => sv_id)).toEqual([2]);
});

test('leaves out animals that need the activity no longer, also if the task has changed', async () => {
  const CASTRATION = 8;
  await database.write(async (writer) => {
    await ActivityTypeManager.insertOnly(writer, [
      { sv_id: CASTRATION, activityKey: 'Castration' },
    ]);
    const automatic = { sv_id: 9, isSystemGenerated: 1 };
    const animals = [3, 4].map((id) => ({ id, visualId: '', colorId: 0, colorCode: '' }));
    const notification = { ...automatic, activityTypeId: `${CASTRATION}`, taskStatus: 1, animals };
    await NotificationManager.insertOnly(writer, [notification]);
    const [task] = await TaskManager.insert(writer, [
      { ...automatic, taskTypeDesc: `${CASTRATION}` },
    ]);
    const links = [3, 4].map((entityId) => ({ entityName: 'Cattle', entityId }));
    if (task) await replaceTaskLinks(writer, [{ task, links }]);
  });
  const dataList = JSON.stringify([3, 4, 5].map((Id) => ({ Id })));
  const tapCastration = () => tap({ notificationTypeId: 7, activityTypeId: CASTRATION, dataList });
  await ignoreActivityAlert({ animalId: 3, activityId: CASTRATION });
  await tapCastration();
  const params = { animalIds: [4], notificationId: 9 };
  expect(openActivityForm).toHaveBeenLastCalledWith(
    expect.anything(),
    expect.objectContaining(params),
  );

  await completeNotification(9, [{ sv_id: 4 }]);
  jest.mocked(openActivityForm).mockClear();
  await tapCastration();
  expect(openActivityForm).not.toHaveBeenCalled();
  expect(store.getState().activity.message).toBe('Task already completed');
});

test('does not open a castration for cows, because the form would not warn the user', async () => {
  const CASTRATION = 8;
  const cow = { sv_id: 31, animalTypeId: animalTypeIds.Cow, animalStatusId: statusIds.Active };
  await database.write(async (writer) => {
    await AnimalManager.insertOnly(writer, [cow]);
    const animals = [{ id: 31, visualId: '', colorId: 0, colorCode: '' }];
    await NotificationManager.insertOnly(writer, [
      { sv_id: 15, activityTypeId: `${CASTRATION}`, taskStatus: 1, animals },
    ]);
  });
  jest.mocked(openActivityForm).mockClear();
  await tap({ notificationTypeId: 7, activityTypeId: CASTRATION, dataList: '[{"Id": 31}]' });
  expect(openActivityForm).not.toHaveBeenCalled();
});

test('completes an event of which an animal was sold after the push notification was sent', async () => {
  const YEARLING = 13;
  await database.write(async (writer) => {
    await ActivityTypeManager.insertOnly(writer, [{ sv_id: YEARLING, activityKey: 'Yearling' }]);
    const animals = [3, 4].map((id) => ({ id, visualId: '', colorId: 0, colorCode: '' }));
    await NotificationManager.insertOnly(writer, [
      { sv_id: 10, activityTypeId: `${YEARLING}`, taskStatus: 1, animals },
    ]);
  });
  const dataList = JSON.stringify([3, 4, 6].map((Id) => ({ Id })));
  await tap({ notificationTypeId: 7, activityTypeId: YEARLING, dataList });
  const params = { animalIds: [3, 4], notificationId: 10 };
  expect(openActivityForm).toHaveBeenLastCalledWith(
    expect.anything(),
    expect.objectContaining(params),
  );
});

test('does not open an event that another user has completed, unless new notifications could not be downloaded', async () => {
  const VACCINATION = 28;
  await database.write(async (writer) => {
    await ActivityTypeManager.insertOnly(writer, [{ sv_id: VACCINATION }]);
    const animals = [3, 4].map((id) => ({ id, visualId: '', colorId: 0, colorCode: '' }));
    await NotificationManager.insertOnly(writer, [
      { sv_id: 11, activityTypeId: `${VACCINATION}`, taskStatus: 3, animals },
    ]);
  });
  const push = {
    notificationTypeId: 7,
    activityTypeId: VACCINATION,
    dataList: '[{"Id": 3}, {"Id": 4}]',
  };
  jest.mocked(openActivityForm).mockClear();
  jest.spyOn(notifications, 'pullNotifications').mockResolvedValueOnce(undefined);
  await tap(push);
  expect(openActivityForm).not.toHaveBeenCalled();
  expect(store.getState().activity.message).toBe('Task already completed');

  await tap(push);
  const params = { animalIds: [3, 4], notificationId: undefined };
  expect(openActivityForm).toHaveBeenCalledWith(expect.anything(), expect.objectContaining(params));
});

test('leaves out animals for which another user has recorded the activity, also if the notification is gone', async () => {
  const WEANING = 9;
  const calf = { animalStatusId: statusIds.Active, animalTypeId: animalTypeIds.Calf };
  await database.write((writer) =>
    AnimalManager.insertOnly(writer, [
      { ...calf, sv_id: 21 },
      { ...calf, sv_id: 22, weaningWeight: 140 },
    ]),
  );
  const tapWeaning = (...ids: number[]) =>
    tap({
      notificationTypeId: 7,
      activityTypeId: WEANING,
      dataList: JSON.stringify(ids.map((Id) => ({ Id }))),
    });
  await tapWeaning(21, 22);
  expect(openActivityForm).toHaveBeenLastCalledWith(
    expect.anything(),
    expect.objectContaining({ animalIds: [21] }),
  );
  jest.mocked(openActivityForm).mockClear();
  await tapWeaning(22);
  expect(store.getState().activity.message).toBe('Task already completed');
  await tapWeaning(6);
  expect(store.getState().activity.message).toBe('These animals are no longer on the ranch.');
  expect(openActivityForm).not.toHaveBeenCalled();
});

test('opens a due activity after a timeout if the server does not respond', async () => {
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  jest.spyOn(animals, 'pullAnimals').mockReturnValue(new Promise(() => {}));
  jest.mocked(openActivityForm).mockClear();
  const opening = tap({ notificationTypeId: 7, activityTypeId: 9, dataList: '[{"Id": 3}]' });
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  await opening;
  expect(openActivityForm).toHaveBeenCalledTimes(1);
});

test('a push notification about new data starts a sync', async () => {
  await tap({ type: 6, navigationRoute: 'Timeline' });
  expect(sync).toHaveBeenCalledWith(store.dispatch, false);
  expect(opened).not.toHaveBeenCalled();
});

test.each([
  ['https://ranch.example/media/herd.pdf', true],
  ['https://ranch.example.evil.example/herd.pdf', false],
  ['https://ranch.example@evil.example/herd.pdf', false],
  ['http://ranch.example/media/herd.pdf', false],
  ['file:///data/tokens', false],
])('opens reports only from the address of the server: %s', async (url, isServerAddress) => {
  await tap({ navigationRoute: 'ReportsInventory', jobId: 7, attachment: { url } });
  expect(opened).toHaveBeenCalledWith('ReportsInventory', {
    jobId: 7,
    attachmentUrl: isServerAddress ? url : undefined,
  });
});
