import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { eq } from 'drizzle-orm';
import { AnimalManager } from '@/core/animals/tableManager';
import { pastureList } from '@/core/pastures/pastureList';
import { PastureManager } from '@/core/pastures/tableManager';
import { database } from '@/database/database';
import { pastures } from '@/database/tables/animalsAndRanch';
import { location } from '@/platform/location';
import type { Position } from '@/platform/maps';
import { api } from '@/services/api';
import { NoResponseError } from '@/services/http/responseEnvelopeAndErrors';
import type { Animal } from '@/store/recordTypes';
import { store } from '@/store/store';
import { sentEvents } from '../../../tests/doubles/analytics';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { PastureMovement } from '../activities/kinds/PastureAndGroupMovement';
import { navigation } from '../navigation';
import { AddPastureScreen } from './AddPastureScreen';
import { AnimalGroups } from './GroupsOfAnimal';
import { PastureScreen } from './PastureScreen';
import { PasturesScreen } from './PasturesScreen';

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const tap = (at: Position) =>
  fireEvent(screen.getByLabelText('Add your location to the map'), 'tap', at);

// The app is offline in these tests, so the screens send no requests. The tests put the data into
// the store themselves.
beforeAll(() => {
  hardware.setConnected(false);
  jest.spyOn(console, 'log').mockImplementation();
});
const online = { type: 'NETWORK_SUCCESS', payload: { data: true } } as const;

/** Corners of a square pasture in Oklahoma with an area of 160 acres, or 64.75 hectares. */
const [west, south, east, north] = [-98.67, 36.75, -98.66097, 36.75724];
const threeCorners: Position[] = [
  [west, south],
  [east, south],
  [east, north],
];

test('saves the drawn outline with its area in the unit of the ranch', async () => {
  const hectares = {
    fieldKey: 'AreaUnit',
    fieldType: 'Select',
    fieldValue: '4',
    defaultChoices: [{ id: 4, name: 'Hectares', description: 'ha' }],
  };
  const preferences = { data: { userPreferences: [hectares] } };
  await renderScreen(AddPastureScreen, {
    actions: [online, { type: 'USER_PREFERENCES', payload: preferences }] as never,
  });
  const add = jest.spyOn(api, 'ADD_PASTURE').mockResolvedValue({
    success: true,
    result: { id: 9, name: 'Quarter' },
  } as never);
  const area = () => screen.getByLabelText('Area').props.value;

  await fireEvent.changeText(screen.getByLabelText('Location Name'), 'Quarter');
  await press('Draw Location');
  await tap([west, south]);
  await tap([east, south]);
  await tap([east, north]);
  await tap([west, north]);
  expect(area()).toBe('');
  await press('OK');
  expect(Math.abs(Number(area()) / 64.75 - 1)).toBeLessThan(0.005);

  // An area that the user has typed is not recalculated. A new corner is saved even if the user has
  // not pressed "OK" to finish the outline.
  await fireEvent.changeText(screen.getByLabelText('Area'), '64');
  await press('Edit Location');
  await tap([west - 0.001, south]);
  await press('Add');
  await waitFor(() => expect(add).toHaveBeenCalled());
  const body = add.mock.calls[0]?.[0];
  expect(body).toMatchObject({ name: 'Quarter', acres: '64', pastureOwnershipId: 1, cost: 0 });
  expect(body?.polygon?.map(({ item2 }) => item2)).toEqual([
    ...[west, east, east, west, west - 0.001],
    west,
  ]);

  await fireEvent.press(await screen.findByRole('button', { name: 'Yes' }));
  expect([area(), screen.getByLabelText('Location Name').props.value]).toEqual(['', '']);
  expect(screen.queryByTestId('polygonSource')).toBeNull();

  // If the app has calculated the area of the pasture, it recalculates the area when a corner is
  // added.
  add.mockResolvedValue({
    success: true,
    result: { id: 10, name: 'Half and half' },
  } as never);
  await fireEvent.changeText(screen.getByLabelText('Location Name'), 'Half and half');
  for (const corner of threeCorners) await tap(corner);
  await press('OK');
  expect(Math.abs(Number(area()) / 32.375 - 1)).toBeLessThan(0.005);
  await press('Edit Location');
  await tap([west, north]);
  await press('Add');
  await waitFor(() => expect(add).toHaveBeenCalledTimes(2));
  expect(Math.abs(Number(add.mock.calls[1]?.[0].acres) / 64.75 - 1)).toBeLessThan(0.005);

  // A pasture with an outline can be saved without an area.
  await fireEvent.press(await screen.findByRole('button', { name: 'Yes' }));
  await fireEvent.changeText(screen.getByLabelText('Location Name'), 'Unmeasured');
  for (const corner of threeCorners) await tap(corner);
  await press('OK');
  await fireEvent.changeText(screen.getByLabelText('Area'), '');
  await press('Add');
  await waitFor(() => expect(add).toHaveBeenCalledTimes(3));
  expect(add.mock.calls[2]?.[0].acres).toBeNull();
});

test('a pasture whose response was lost can be saved again after a sync has pulled it', async () => {
  await renderScreen(AddPastureScreen, { actions: [online] as never });
  const add = jest
    .spyOn(api, 'ADD_PASTURE')
    .mockClear()
    .mockRejectedValueOnce(new NoResponseError());
  await fireEvent.changeText(screen.getByLabelText('Location Name'), 'Ridge');
  await press('Add');
  await screen.findByText('No Internet Connection');
  await act(async () => {
    store.dispatch({ type: 'PASTURE', payload: { data: [{ sv_id: 12, name: 'Ridge' }] } } as never);
  });
  add.mockResolvedValue({ success: true, result: { id: 12, name: 'Ridge' } } as never);
  await press('Add');
  await fireEvent.press(await screen.findByRole('button', { name: 'Yes' }));
  const [lost, retry] = add.mock.calls.map(([pasture]) => pasture.frontendBatchId);
  expect(retry).toBe(lost);
  expect(store.getState().enums.pastures).toMatchObject([{ sv_id: 12, name: 'Ridge' }]);

  // A phone's keyboard adds a space after a suggested word.
  await fireEvent.changeText(screen.getByLabelText('Location Name'), 'Ridge ');
  await press('Add');
  expect(await screen.findByText(/already exists/)).toBeTruthy();
  expect(add).toHaveBeenCalledTimes(2);
});

test('a location form saves a restored area after a failed save, but not after it was cancelled', async () => {
  const change = jest.spyOn(pastureList, 'change').mockRejectedValue(new NoResponseError());
  const seletedPasture = { id: 'hill', sv_id: 5, name: 'Hill', acres: '40' };
  await renderScreen(PastureScreen, { params: { seletedPasture }, actions: [online] as never });
  const saveWith = async (field: string, text: string) => {
    await fireEvent.changeText(screen.getByLabelText(field), text);
    const saves = change.mock.calls.length;
    await press('Update');
    await waitFor(() => expect(change).toHaveBeenCalledTimes(saves + 1));
    await screen.findByText('No Internet Connection');
    return change.mock.lastCall?.[1];
  };
  await press('Edit');
  expect(await saveWith('Area', '48')).toMatchObject({ acres: '48' });
  expect(await saveWith('Area', '40')).toMatchObject({ acres: '40' });
  await press('Cancel');
  await press('Edit');
  const changes = await saveWith('Location Name', 'Hilltop');
  expect(changes).toMatchObject({ name: 'Hilltop' });
  expect(changes).not.toHaveProperty('acres');
});

test('the map shows a spinner until the phone has determined its position', async () => {
  let stopLooking = () => {};
  const find = jest
    .spyOn(location, 'find')
    .mockReturnValue(new Promise((resolve) => (stopLooking = () => resolve(undefined))));
  await renderScreen(AddPastureScreen, { actions: [online] as never });
  expect(screen.getByLabelText('Loading...')).toBeTruthy();
  await act(async () => stopLooking());
  expect(screen.queryByLabelText('Loading...')).toBeNull();
  find.mockRestore();
});

test('the map appears after a while without a position, and a late one does not move the drawing away', async () => {
  let report = (_: Position) => {};
  const find = jest
    .spyOn(location, 'find')
    .mockReturnValue(new Promise((resolve) => (report = resolve)));
  jest.useFakeTimers({ advanceTimers: true });
  await renderScreen(AddPastureScreen, { actions: [online] as never });
  expect(screen.getByLabelText('Loading...')).toBeTruthy();
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(screen.queryByLabelText('Loading...')).toBeNull();

  const camera = () => screen.getByLabelText('Add your location to the map').props.look;
  const before = camera();
  await press('Draw Location');
  await tap([west, south]);
  await act(async () => report([-104, 39]));
  expect(camera()).toEqual(before);
  jest.useRealTimers();
  find.mockRestore();
});

test('an outline with crossing lines shows an error and cannot be closed or saved', async () => {
  const add = jest.spyOn(api, 'ADD_PASTURE').mockClear();
  await renderScreen(AddPastureScreen, { actions: [online] as never });
  await fireEvent.changeText(screen.getByLabelText('Location Name'), 'Bow');
  await press('Draw Location');
  // Simulates taps after the user has dragged the map once around the world. The map then reports
  // longitudes that are 360° too high.
  for (const [x, y] of [
    threeCorners[0],
    threeCorners[2],
    threeCorners[1],
    [west, north],
  ] as Position[])
    await tap([x + 360, y]);
  expect(screen.getByText(/^Lines cross here/)).toBeTruthy();
  expect(screen.getByRole('button', { name: 'OK' })).toBeDisabled();
  await press('Add');
  expect(add).not.toHaveBeenCalled();
  await press('Undo');
  expect(screen.queryByText(/^Lines cross here/)).toBeNull();
  add.mockResolvedValue({ success: true, result: { id: 11, name: 'Bow' } } as never);
  await press('Add');
  await waitFor(() => expect(add).toHaveBeenCalled());
  const longitudes = add.mock.calls[0]?.[0].polygon?.map(({ item2 }) => item2);
  expect(longitudes).toEqual([west, east, east, west].map((x) => expect.closeTo(x, 9)));
});

test('the filter button shows whether a filter hides pastures', async () => {
  await renderScreen(PasturesScreen, { actions: [online] });
  const setOwnership = (payload: number) =>
    act(() => store.dispatch({ type: 'ASSERT_PASTURE_FILTER_SUCCESS', payload } as never));
  await setOwnership(1);
  expect(screen.getByRole('button', { name: 'Filters, 1' })).toBeTruthy();
  await setOwnership(0);
  expect(screen.getByRole('button', { name: 'Filters' })).toBeTruthy();
});

test('users can add the first pasture while they select pastures for maintenance', async () => {
  await database.open();
  await database.clear();
  await renderScreen(PasturesScreen, {
    params: { shouldActivityShow: true },
    actions: [online],
  });
  await screen.findByText('Tap on the Add Location button to get started!');
  await press('Add Location');
  expect(await screen.findByText('The screen AddNewPasture')).toBeTruthy();
});

test('selecting a pasture with animals for maintenance asks for confirmation', async () => {
  await database.open();
  await database.write(async (writer) => {
    await PastureManager.insert(writer, [
      { sv_id: 1, name: 'North Field' },
      { sv_id: 2, name: 'Creek' },
      { sv_id: 3, name: 'South Field' },
    ]);
    await AnimalManager.insert(writer, [{ sv_id: 5, pastureId: 2 }]);
  });
  await renderScreen(PasturesScreen, { params: { shouldActivityShow: true } });
  const selectedNames = () => store.getState().animal.selectedPastureList.map(({ name }) => name);

  await fireEvent.press(await screen.findByRole('checkbox', { name: /Creek/ }));
  await fireEvent.changeText(screen.getByLabelText('Search locations'), 'field');
  expect(await screen.findByText('1 Location Selected')).toBeTruthy();
  await press('Select All');
  expect(selectedNames()).toEqual(['North Field', 'South Field']);
  await fireEvent.changeText(screen.getByLabelText('Search locations'), '');
  await fireEvent.press(await screen.findByRole('checkbox', { name: /Creek/ }));
  await press('Continue');
  expect(await screen.findByText(/contains animals, are you sure/)).toBeTruthy();
  await press('Back to locations');
  await waitFor(() => expect(screen.queryByText(/contains animals/)).toBeNull());
  await fireEvent.press(screen.getByRole('checkbox', { name: /Creek/ }));
  await press('Continue');
  expect(await screen.findByText('The screen PastureMaintenanceActivity')).toBeTruthy();
});

test('sends analytics events for viewing the animals of a pasture and for cancelling a movement', async () => {
  hardware.setConnected(true);
  const pasture = { id: 'p', sv_id: 3, name: 'South', centralLat: 1, centralLon: 1 };
  await renderScreen(PastureScreen, { params: { seletedPasture: pasture } });
  await fireEvent.press(await screen.findByRole('tab', { name: 'Cattle Listing' }));
  const user = { id: 4, fullName: 'Ann Lee' };
  await renderScreen(PastureMovement, {
    actions: [{ type: 'LOGIN_SUCCESS', payload: { user } }] as never,
  });
  await press('Cancel');
  await waitFor(() =>
    expect(sentEvents.events.map(({ name }) => name)).toEqual(
      expect.arrayContaining(['Pasture_cattleview', 'Pasture_Cancel_Activity_Click']),
    ),
  );
  hardware.setConnected(false);
});

test('a selected pasture that another user deletes is deselected after a sync', async () => {
  await database.open();
  await database.clear();
  await database.write((writer) =>
    PastureManager.insert(writer, [
      { sv_id: 1, name: 'North Field' },
      { sv_id: 2, name: 'Creek' },
    ]),
  );
  await renderScreen(PasturesScreen, { params: { shouldActivityShow: true } });
  for (const name of [/North Field/, /Creek/])
    await fireEvent.press(await screen.findByRole('checkbox', { name }));
  await screen.findByText('2 Locations Selected');
  await database.write((writer) =>
    PastureManager.updateWhere(writer, eq(pastures.sv_id, 2), { isDeleted: true }),
  );
  await act(() => store.dispatch({ type: 'SYNC_SUCCESS_SUCCESS', payload: { toast: false } }));
  await screen.findByText('1 Location Selected');
});

test('animals cannot be moved to a pasture that another user has deleted meanwhile', async () => {
  const showPastures = (...pastures: object[]) =>
    ({ type: 'GET_PASTURES_SUCCESS', payload: { pastures } }) as never;
  const creek = { id: 'c', sv_id: 2, name: 'Creek' };
  const hill = { id: 'h', sv_id: 3, name: 'Hill' };
  const user = { type: 'LOGIN_SUCCESS', payload: { user: { id: 4, fullName: 'Ann Lee' } } };
  await renderScreen(PastureMovement, { actions: [user as never, showPastures(creek, hill)] });
  await fireEvent.press(screen.getByRole('button', { name: /^Movement To/ }));
  await fireEvent.press(await screen.findByRole('radio', { name: 'Creek' }));
  await act(() => store.dispatch(showPastures(hill)));
  await press('Perform Activity');
  expect(await screen.findByText('Required')).toBeTruthy();
});

test('a group that this device does not know yet opens from an animal of a location', async () => {
  const cattleGroups = '[{"id":7,"name":"Sick Pen"}]';
  await renderScreen(() => <AnimalGroups animal={{ cattleGroups } as Animal} onMore={jest.fn()} />);
  await press('Sick Pen');
  expect(navigation.getCurrentRoute()).toMatchObject({
    name: 'GroupDetail',
    params: { seletedGroup: { sv_id: 7, name: 'Sick Pen' } },
  });
});
