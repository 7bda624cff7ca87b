import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { useEffect, useState } from 'react';
import { Text } from 'react-native';
import { Button } from '@/components/Button';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { AnimalManager } from '@/core/animals/tableManager';
import { database } from '@/database/database';
import { api } from '@/services/api';
import { NoResponseError, RequestError } from '@/services/http/responseEnvelopeAndErrors';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { useCalvesInCalvingForm } from '../calvesInCalvingForm';
import { navigation, openScreenByName } from '../navigation';
import { AddOrEditAnimalScreen } from './AddOrEditAnimalScreen';

const values = (...names: string[]) => names.map((name, at) => ({ id: name, sv_id: at + 1, name }));
const lists = {
  AnimalStatus: values('Active', 'Dead', 'Sold', 'Reference'),
  AnimalType: values('Bull', 'Cow', 'Calf', 'Replacement Heifer', 'Steer'),
  AnimalGender: values('Bull Calf', 'Heifer', 'Steer'),
  BreedStatus: values('Open', 'Exposed', 'Pregnant'),
  Breed: values('Angus', 'Holstein'),
};
const actions = [
  { type: 'NETWORK_SUCCESS', payload: { data: true } },
  { type: 'GENERAL_COMMON_ENUM', payload: { data: lists } },
  { type: 'PASTURE', payload: { data: values('Creek Meadow') } },
  { type: 'EAR_TAG_COLOR', payload: { data: [{ ...values('White')[0], defaultColorId: 1 }] } },
] as never;

const open = (params?: object) => renderScreen(AddOrEditAnimalScreen, { params, actions });
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * Presses a button on the bottom sheet that asks `question`. The form behind the sheet can have a
 * button with the same name.
 */
const answer = async (question: string, name: string) => {
  await screen.findByRole('heading', { name: question });
  const sheets = screen.getAllByTestId('logout_sheet_modal').map(within);
  const asked = sheets.find((sheet) => sheet.queryByText(question));
  await fireEvent.press(asked?.getByRole('button', { name }) as never);
};
const choose = (name: string) => fireEvent.press(screen.getByRole('radio', { name }));
const pick = async (field: string, name: string) => {
  await fireEvent.press(screen.getByLabelText(new RegExp(`^${field},`)));
  await fireEvent.press(await screen.findByRole('radio', { name }));
};

beforeAll(() => {
  jest.spyOn(console, 'log').mockImplementation();
});

test('the form keeps its values after a rejection, and is reset after a success', async () => {
  await open();
  const add = jest
    .spyOn(api, 'ADD_ANIMAL')
    .mockRejectedValueOnce(new RequestError('Ask the owner.'));
  await type('Ear Tag', 'A 1');
  await press('Save');
  expect(screen.getByText('Should only contain alphabets and numbers')).toBeTruthy();
  // An animal can't be saved without a type, a breed and a location.
  expect(screen.getAllByText('Required')).toHaveLength(3);

  await type('Ear Tag', 'A1');
  await type('Cattle Name', 'Rosa');
  await choose('Cow');
  await choose('Exposed');
  await choose('Bull');
  await choose('Cow');
  await choose('Open');
  await pick('Breed', 'Holstein');
  await pick('Location', 'Creek Meadow');
  await press('Save');
  await screen.findByText('Ask the owner.');

  add.mockResolvedValueOnce({ success: true, result: { id: 9, visualId: 'A1' } } as never);
  await press('Save');
  await answer('Animal Added Successfully', 'Yes');
  expect(add.mock.lastCall?.[0]).toMatchObject({
    visualId: 'A1',
    animalTypeId: 2,
    breedStatusId: 1,
    breedId: 2,
    pastureId: 1,
    colorId: 1,
  });
  add.mockResolvedValueOnce({ success: true, result: { id: 10, visualId: 'A2' } } as never);
  await type('Ear Tag', 'A2');
  await press('Save');
  await answer('Animal Added Successfully', 'Yes');
  const [refused, again, next] = add.mock.calls.map(([animal]) => animal.frontendBatchId);
  expect(again).toBe(refused);
  expect(next).not.toBe(again);
  expect(add.mock.lastCall?.[0]).toMatchObject({ name: '', breedStatusId: 1, breedId: 2 });

  // Simulates that the server stored the animal, but its response was lost. A sync then loads the
  // animal before the user presses "Save" again.
  add.mockRejectedValueOnce(new NoResponseError());
  await type('Ear Tag', 'A3');
  await press('Save');
  await screen.findByText('No Internet Connection');
  await database.write((writer) => AnimalManager.insert(writer, [{ sv_id: 11, visualId: 'A3' }]));
  add.mockResolvedValueOnce({ success: true, result: { id: 11, visualId: 'A3' } } as never);
  await press('Save');
  await answer('Animal Added Successfully', 'Yes');

  await type('Ear Tag', 'a3');
  await press('Save');
  await screen.findByText('Duplicate Ear Tag');
  expect(add).toHaveBeenCalledTimes(5);
});

test('an animal gets no hidden values of the one that was added before', async () => {
  const add = jest
    .spyOn(api, 'ADD_ANIMAL')
    .mockResolvedValue({ success: true, result: { id: 30, visualId: 'S1' } } as never);
  await open();
  await type('Ear Tag', 'S1');
  await choose('Calf');
  await fireEvent.press(screen.getAllByRole('radio', { name: 'Steer' }).at(-1) as never);
  await pick('Breed', 'Holstein');
  await pick('Location', 'Creek Meadow');
  await press('Save');
  await answer('Animal Added Successfully', 'Yes');
  expect(add.mock.lastCall?.[0]).toMatchObject({ animalTypeId: 3, animalGenderId: 3 });
  await type('Ear Tag', 'C1');
  await choose('Cow');
  await choose('Open');
  await press('Save');
  await answer('Animal Added Successfully', 'Yes');
  expect(add.mock.lastCall?.[0]).toMatchObject({ animalTypeId: 2, animalGenderId: null });
});

test('an animal that was just added can be the father of the next one', async () => {
  await open();
  await press('Tap to add more information');
  await fireEvent.press(screen.getByLabelText(/^Sire,/));
  await screen.findByText('No Sire Found');
  await press('Close');
  const bull = { id: 20, visualId: 'B20', animalTypeId: 1, animalStatusId: 1 };
  jest.spyOn(api, 'ADD_ANIMAL').mockResolvedValueOnce({ success: true, result: bull } as never);
  await type('Ear Tag', 'B20');
  await choose('Bull');
  await pick('Breed', 'Holstein');
  await pick('Location', 'Creek Meadow');
  await press('Save');
  await answer('Animal Added Successfully', 'Yes');
  await pick('Sire', 'B20 - N/A');
});

test('an animal keeps its breed in the form after the breed was deleted from the list', async () => {
  const Breed = lists.Breed.map((breed) => ({ ...breed, isDelete: Number(breed.sv_id === 2) }));
  const animals = { id: 'r1', sv_id: 5, visualId: 'AB1', animalTypeId: 3, breedId: 2 };
  await renderScreen(AddOrEditAnimalScreen, {
    params: { animals },
    actions: [...actions, { type: 'GENERAL_COMMON_ENUM', payload: { data: { Breed } } }] as never,
  });
  expect(screen.getByText('Holstein')).toBeTruthy();
});

test('an animal that gets another group stays in a group that this device does not know yet', async () => {
  const cattleGroups = '[{"id":7,"name":"Sick Pen"}]';
  const animals = { id: 'r1', sv_id: 5, visualId: 'AB1', cattleGroups, multiGroupIds: [7] };
  await renderScreen(AddOrEditAnimalScreen, {
    params: { animals },
    actions: [...actions, { type: 'GROUP', payload: { data: values('Heifers') } }] as never,
  });
  await fireEvent.press(screen.getByLabelText(/^Group,/));
  await fireEvent.press(await screen.findByRole('checkbox', { name: 'Heifers' }));
  expect(screen.getByRole('checkbox', { name: 'Sick Pen' })).toBeChecked();
});

test('read-only values are sent as they are stored, even if they break a rule', async () => {
  await database.open();
  const known = { visualId: 'AB-1', animalTypeId: 3, animalGenderId: 2, animalStatusId: 1 };
  const [stored] = await database.write((writer) =>
    AnimalManager.insert(writer, [
      { ...known, sv_id: 5, ownersName: 'O’Brien', animalOwnershipTypeId: 2 },
    ]),
  );
  await open({ animals: stored });
  const noChanges = { success: true, result: { animals: [] } };
  jest.spyOn(api, 'FILTER_ANIMALS').mockResolvedValue(noChanges as never);
  const change = jest.spyOn(api, 'UPDATE_ANIMAL');
  change.mockResolvedValue({ success: true, result: { id: 5 } } as never);
  expect(screen.queryByLabelText('Ear Tag')?.props.onChangeText).toBeUndefined();
  await press('Tap to add more information');
  await type('Notes', 'limps');
  await press('Update');
  await screen.findByText('Animal updated successfully');
  expect(change.mock.calls[0]?.[0]).toMatchObject({
    id: 5,
    visualId: 'AB-1',
    ownersName: 'O’Brien',
    pastureId: null,
    breedStatusId: 0,
    notes: 'limps',
  });
});

test('the ear tag of an animal that was not sent can be edited, even if ear tags are read-only', async () => {
  await open({ animals: { id: 'r1', sv_id: 0, visualId: 'TAKEN', animalTypeId: 3 } });
  await type('Ear Tag', 'FREE');
  expect(screen.getByLabelText('Ear Tag')).toHaveProp('value', 'FREE');
});

test('a user can finish typing an ear tag while the owner makes ear tags read-only', async () => {
  const allowEdits = (fieldValue: string) => ({
    type: 'USER_PREFERENCES',
    payload: { data: { userPreferences: [{ fieldKey: 'EarTagEditable', fieldValue }] } },
  });
  await renderScreen(AddOrEditAnimalScreen, {
    params: { animals: { id: 'r1', sv_id: 5, visualId: 'OLD', animalTypeId: 3 } },
    actions: [...actions, allowEdits('1')] as never,
  });
  await type('Ear Tag', 'NE');
  await act(() => store.dispatch(allowEdits('0') as never));
  await type('Ear Tag', 'NEW');
  expect(screen.getByLabelText('Ear Tag')).toHaveProp('value', 'NEW');
  await type('Ear Tag', 'OLD');
  expect(screen.getByLabelText('Ear Tag').props.onChangeText).toBeUndefined();
});

let entered: AnimalFormValues[] = [];

function Calving() {
  const [recorded, setRecorded] = useState('');
  const { calves, openCalfForm } = useCalvesInCalvingForm(() => setRecorded('Recorded'));
  const enter = (initialValues: AnimalFormValues, index?: number) =>
    openCalfForm({ initialValues, breedingValues: {}, hasBirthingEase: true, index });
  useEffect(() => {
    entered = calves;
  }, [calves]);
  return (
    <>
      <Text>{`Calves: ${calves.map(({ VISUAL_ID }) => VISUAL_ID).join(', ')}. ${recorded}`}</Text>
      <Button
        label="Enter"
        onPress={() => enter({ TYPE: 3, STATUS: 1, BREED: 1, WAENING_WEIGHT: '90' })}
      />
      <Button label="Edit first" onPress={() => enter(calves[0] ?? {}, 0)} />
    </>
  );
}

test('calves are returned to the calving screen, even offline', async () => {
  await renderScreen(Calving, {
    actions: [...actions, { type: 'NETWORK_SUCCESS', payload: { data: false } }] as never,
    others: { AddAnimal: AddOrEditAnimalScreen },
  });
  await press('Enter');
  for (const [tag, sex] of [
    ['T1', 'Heifer'],
    ['t1', 'Bull Calf'],
  ] as const) {
    await type('Ear Tag', tag);
    await choose(sex);
    await pick('Location', 'Creek Meadow');
    await press('Save');
    if (tag === 'T1') await answer('Add More Calf', 'Yes');
  }
  await answer('Duplicate Ear Tag', 'Cancel');
  await type('Ear Tag', 'T2');
  await press('Save');
  await answer('Add More Calf', 'No');
  await answer('Calving', 'Save');
  // The user has tapped a notification, whose screen opens while the sheet is closing.
  await act(async () => openScreenByName('ContactUs'));
  await screen.findByText('Calves: T1, T2. Recorded', { includeHiddenElements: true });
  const openScreens = navigation.getRootState()?.routes.map(({ name }) => name);
  expect(openScreens).toEqual(['Drawer', 'Screen', 'ContactUs']);
});

test('an error in a hidden field shows this field, and a twin starts without the values of the first calf', async () => {
  await renderScreen(Calving, { actions, others: { AddAnimal: AddOrEditAnimalScreen } });
  await press('Enter');
  await type('Ear Tag', 'T1');
  await choose('Heifer');
  await choose('Dead');
  await press('Tap to add more information');
  await type('Birth Weight', '0.0');
  await press('Tap to hide information');
  expect(screen.queryByLabelText('Birth Weight')).toBeNull();
  await press('Save');
  await type('Birth Weight', '61');
  await press('Save');
  await answer('Add More Calf', 'Yes');

  expect(screen.getByRole('radio', { name: 'Active' })).toBeChecked();
  await type('Ear Tag', 'T2');
  await choose('Bull Calf');
  await pick('Location', 'Creek Meadow');
  await press('Save');
  await answer('Add More Calf', 'No');
  await answer('Calving', 'Return to Calving');
  await screen.findByText(/^Calves: T1, T2/);
  expect(entered).toMatchObject([
    { STATUS: 2, BIRTH_WEIGHT: '61', WAENING_WEIGHT: '90' },
    {
      STATUS: 1,
      BIRTH_WEIGHT: null,
      WAENING_WEIGHT: null,
      DEATH_DATE: null,
      DEATH_CAUSE: [],
      BREED: 1,
    },
  ]);
  await press('Edit first');
  await type('Ear Tag', 'T9');
  await press('Save');
  await screen.findByText(/^Calves: T9, T2/);
});
