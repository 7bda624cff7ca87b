import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { eq } from 'drizzle-orm';
import * as animalsByPlace from '@/core/animals/animalsByPastureOrGroup';
import { AnimalManager } from '@/core/animals/tableManager';
import { groupList } from '@/core/groups/groupList';
import { GroupManager } from '@/core/groups/tableManager';
import { database } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';
import { navigation } from '@/screens/navigation';
import { api } from '@/services/api';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { GroupDetail } from './GroupDetail';
import { GroupsScreen } from './GroupsScreen';

const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const online = { type: 'NETWORK_SUCCESS', payload: { data: true } } as const;

beforeAll(() => {
  hardware.setConnected(false);
  jest.spyOn(console, 'log').mockImplementation();
});

test('a rejected group name stays in the form; after a success, another group can be added', async () => {
  await renderScreen(GroupsScreen, { actions: [online] });
  const add = jest.spyOn(api, 'ADD_CATTLE_GROUP').mockRejectedValueOnce(new Error('Too many'));
  for (const [at, name] of ['East', 'West'].entries())
    add.mockResolvedValueOnce({ success: true, result: { id: 9 + at, name } } as never);
  const name = () => screen.getByLabelText('Group Name');
  const question = 'Do you want to add another group?';
  const addAnother = async () => {
    await press('Confirm');
    await waitFor(() => expect(screen.queryByText(question)).toBeNull());
  };

  await press('Add New Group');
  await fireEvent.changeText(name(), ' East ');
  await press('Add');
  expect(await screen.findByText('Too many')).toBeTruthy();
  expect(screen.queryByText(question)).toBeNull();
  expect(name().props.value).toBe(' East ');

  await press('Add');
  expect(await screen.findByText(question)).toBeTruthy();
  expect(add).toHaveBeenLastCalledWith(expect.objectContaining({ name: 'East' }));
  await addAnother();
  await fireEvent.changeText(name(), 'West');
  await press('Add');
  expect(await screen.findByText(question)).toBeTruthy();
  const [refused, again, next] = add.mock.calls.map(([group]) => group.frontendBatchId);
  expect(again).toBe(refused);
  expect(next).not.toBe(again);
  await addAnother();
  await fireEvent.changeText(name(), 'EAST');
  await press('Add');
  expect(await screen.findByText('Group already exists with same name')).toBeTruthy();

  await press('Cancel');
  await waitFor(() => expect(screen.queryByLabelText('Group Name')).toBeNull());
  await press('Add New Group');
  expect((await screen.findByLabelText('Group Name')).props.value).toBe('');
});

test('leaving the unchanged form of a group asks no question', async () => {
  const params = { seletedGroup: { sv_id: 8, name: 'Dry' } };
  await renderScreen(GroupDetail, { params, actions: [online] });
  await press('Edit');
  await press('Back');
  expect(await screen.findByText('The tabs')).toBeTruthy();
});

test('a renamed group is saved once, even if the keyboard submits the form twice', async () => {
  const save = jest.spyOn(groupList, 'change').mockResolvedValue(undefined);
  const params = { seletedGroup: { sv_id: 8, name: 'Dry' } };
  await renderScreen(GroupDetail, { params, actions: [online] });
  await press('Edit');
  await fireEvent.changeText(screen.getByLabelText('Group Name'), 'Wet');
  await fireEvent(screen.getByLabelText('Group Name'), 'submitEditing');
  expect(await screen.findByText('Group updated successfully')).toBeTruthy();
  await fireEvent(screen.getByLabelText('Group Name'), 'submitEditing');
  expect(save).toHaveBeenCalledTimes(1);
});

test('a group can be deleted once it contains only deleted animals', async () => {
  await database.open();
  const [group] = await database.write(async (writer) => {
    const cattleGroups = JSON.stringify([{ id: 3, name: 'Dry' }]);
    await AnimalManager.insert(writer, [
      { sv_id: 1, visualId: 'A-1', cattleGroups },
      { sv_id: 2, visualId: 'A-2', cattleGroups, isDeleted: true },
    ]);
    return GroupManager.insert(writer, [{ sv_id: 3, name: 'Dry' }]);
  });
  const remove = jest.spyOn(api, 'DELETE_GROUP').mockResolvedValue({ success: true } as never);
  await renderScreen(GroupDetail, { params: { seletedGroup: group }, actions: [online] });
  expect(await screen.findByText('2 Animals')).toBeTruthy();
  expect(screen.getByRole('button', { name: /A-2.*Deleted/ })).toBeTruthy();

  await press('Delete Group');
  await press('Confirm');
  expect(await screen.findByText(/there are 1 animal/)).toBeTruthy();
  expect(remove).not.toHaveBeenCalled();

  // Simulates that the animal was removed from the cattle group on another screen.
  await database.write((writer) =>
    AnimalManager.updateWhere(writer, eq(animal.sv_id, 1), { cattleGroups: '[]' }),
  );
  await press('Delete Group');
  await press('Confirm');
  await waitFor(() => expect(remove).toHaveBeenCalledWith({ id: 3, groupId: 3 }));
  expect(await screen.findByText('Group deleted successfully')).toBeTruthy();

  // The user opens an animal before the screen of the deleted group has closed. Going back must
  // then skip that screen.
  await press(/^A-1/);
  expect(await screen.findByText(/^The screen/)).toBeTruthy();
  await act(() => navigation.goBack());
  expect(await screen.findByText('The tabs')).toBeTruthy();
});

test('groups are not shown as empty if their animals cannot be counted', async () => {
  await database.open();
  await database.write((writer) => GroupManager.insert(writer, [{ sv_id: 8, name: 'Wet' }]));
  const count = jest.spyOn(animalsByPlace, 'countAnimalsByGroup');
  count.mockRejectedValue(new Error('Disk error'));
  await renderScreen(GroupsScreen);
  await screen.findByText('Disk error');
  expect(screen.queryByText('0 Animals')).toBeNull();
  count.mockRestore();
  await press('Try again');
  expect((await screen.findAllByText('0 Animals')).length).toBeGreaterThan(0);
});
