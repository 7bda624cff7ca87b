import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { advanceTimers } from '../../../tests/helpers/advanceTimers';
import type { AddValueOptions } from '../sheets/AddListValueForm';
import type { ListItemKey } from './listItemIdsAndNames';
import { MultiSelectField, SelectField } from './SelectField';

const herd = Array.from({ length: 5000 }, (_, index) => ({
  sv_id: index + 1,
  name: `Pasture ${index + 1}`,
}));
const values = [
  { id: 'a', sv_id: 7, name: '1.5 % fat' },
  { id: 'b', sv_id: 0, name: '105 (new)' },
  { id: 'c', sv_id: 9, name: '', visualId: 'A-104' },
];

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const search = (text: string) => fireEvent.changeText(screen.getByLabelText('Search'), text);
const rows = (role = 'radio') =>
  screen.queryAllByRole(role as 'radio').map((row) => row.props.accessibilityLabel);

it('shows the name of a deleted value while it is selected, but does not offer it any more', async () => {
  const breeds = [
    { sv_id: 1, name: 'Angus' },
    { sv_id: 2, name: 'Senepol', isDelete: 1 },
  ];
  const field = (value: number) => (
    <SelectField label="Breed" options={breeds} value={value} onChange={jest.fn()} />
  );
  await render(field(2));
  await press('Breed, Senepol');
  expect(rows()).toEqual(['Angus', 'Senepol']);
  await screen.rerender(field(1));
  expect(rows()).toEqual(['Angus']);
});

it('renders only a few of 5,000 options, and finds any option by search', async () => {
  const change = jest.fn();
  await render(<SelectField label="Location" options={herd} value={null} onChange={change} />);
  await press(/Location/);
  expect(rows().length).toBeLessThan(30);

  await search(' pasture 4999 ');
  expect(rows()).toEqual(['Pasture 4999']);
  await fireEvent.press(screen.getByRole('radio'));
  expect(change).toHaveBeenCalledWith(4999, herd[4998]);
});

it('keeps the search text until an option is selected', async () => {
  await render(<SelectField label="Location" options={herd} value={null} onChange={jest.fn()} />);
  await press(/Location/);
  await search('4999');
  await press('Close');
  await advanceTimers(200);
  await press(/Location/);
  expect(rows()).toEqual(['Pasture 4999']);
  await fireEvent.press(screen.getByRole('radio'));
  await advanceTimers(200);
  await press(/Location/);
  expect(rows()).toContain('Pasture 1');
});

it.each([
  ['1.5', ['1.5 % fat']],
  ['(', ['105 (new)']],
  ['a-1', ['A-104']],
  ['  ', ['1.5 % fat', '105 (new)', 'A-104']],
])('searches for %p as plain text', async (text, found) => {
  await render(<SelectField label="Value" options={values} value={null} onChange={jest.fn()} />);
  await press(/Value/);
  await search(text);
  expect(rows()).toEqual(found);
});

it.each([
  ['a server id', 7, 'Value, 1.5 % fat'],
  ['a server id as text', '7', 'Value, 1.5 % fat'],
  ['the local id of a value that has a server id', 'a', 'Value, 1.5 % fat'],
  ['a value that is no longer in the list', 99, 'Value'],
  ['no value', null, 'Value, Pick one'],
])('shows the right text for %s', async (_, value, name) => {
  await render(
    <SelectField
      label="Value"
      placeholder="Pick one"
      options={values}
      value={value}
      onChange={jest.fn()}
    />,
  );
  expect(screen.getByRole('button').props.accessibilityLabel).toBe(name);
});

interface BreedsProps {
  onChange: (keys: ListItemKey[]) => void;
  add?: AddValueOptions;
}

function Breeds({ onChange, add }: BreedsProps) {
  const [keys, setKeys] = useState<ListItemKey[]>([]);
  const change = (next: ListItemKey[]) => {
    onChange(next);
    setKeys(next);
  };
  return (
    <MultiSelectField label="Breed" options={values} value={keys} onChange={change} add={add} />
  );
}

it('reports several options in the order of selection, by server id or else by local id', async () => {
  const change = jest.fn();
  await render(<Breeds onChange={change} />);
  await press(/Breed/);
  for (const name of ['105 (new)', '1.5 % fat', '105 (new)']) {
    await fireEvent.press(screen.getByRole('checkbox', { name }));
  }
  expect(change.mock.calls).toEqual([[['b']], [['b', 7]], [[7]]]);
  await press('OK (1)');
  expect(screen.getByRole('button', { name: 'Breed, 1 breed selected' })).toBeOnTheScreen();
});

it('a new selection or "OK" removes options that were deleted after they had been selected', async () => {
  const change = jest.fn();
  await render(
    <MultiSelectField label="Group" options={values} value={[99, 7]} onChange={change} />,
  );
  await press(/Group/);
  expect(screen.getByRole('button', { name: 'OK (1)' })).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('checkbox', { name: '105 (new)' }));
  expect(change).toHaveBeenLastCalledWith([7, 'b']);
  await press('OK (1)');
  expect(change).toHaveBeenLastCalledWith([7]);
});

it('has a button that clears it', async () => {
  const change = jest.fn();
  await render(
    <MultiSelectField label="Group" options={values} value={[7]} onChange={change} clearable />,
  );
  await press('Clear, Group');
  expect(change).toHaveBeenCalledWith([]);
});

it('restores the previous selection if a list of several options is closed without pressing OK', async () => {
  const change = jest.fn();
  await render(<Breeds onChange={change} />);
  await press(/Breed/);
  await fireEvent.press(screen.getByRole('checkbox', { name: '105 (new)' }));
  await press('OK (1)');
  await press(/Breed/);
  await fireEvent.press(screen.getByRole('checkbox', { name: '105 (new)' }));
  await fireEvent.press(screen.getByRole('checkbox', { name: '1.5 % fat' }));
  await press('Close');
  expect(change).toHaveBeenLastCalledWith(['b']);
});

it.each([
  ['Cancel', ['b', 7]],
  ['Close', ['b', 7]],
  ['Add', ['b', 7, 'x1']],
])(
  'keeps the selected options if the form for adding one is closed by %p',
  async (button, keys) => {
    const change = jest.fn();
    const onAdd = async (name: string) => ({ id: 'x1', sv_id: 0, name });
    const add = { label: 'Add breed', inputLabel: 'Breed name', onAdd };
    await render(<Breeds onChange={change} add={add} />);
    await press(/Breed/);
    for (const name of ['105 (new)', '1.5 % fat'])
      await fireEvent.press(screen.getByRole('checkbox', { name }));
    await press('Add breed');
    if (button === 'Add') await fireEvent.changeText(screen.getByLabelText('Breed name'), 'Angus');
    await press(button);
    await waitFor(() => expect(change).toHaveBeenLastCalledWith(keys));
  },
);

describe('adding a value', () => {
  const open = async (onAdd: AddValueOptions['onAdd'], options = values) => {
    const change = jest.fn();
    await render(
      <SelectField
        label="Breed"
        options={options}
        value={null}
        onChange={change}
        add={{ label: 'Add breed', inputLabel: 'Breed name', minLength: 3, onAdd }}
      />,
    );
    await press(/^Breed/);
    if (options.length) await press('Add breed');
    return change;
  };
  const name = (text: string) => fireEvent.changeText(screen.getByLabelText('Breed name'), text);

  it('selects it by its local id if it has no server id yet', async () => {
    const change = await open(async (text) => ({ id: 'x1', sv_id: 0, name: text }));
    await name('Angus');
    await press('Add');
    await waitFor(() => expect(change).toHaveBeenCalledWith('x1', expect.anything()));
  });

  it('adds it once, even if Add is pressed again while the sheet is closing', async () => {
    const add = jest.fn(async (text: string) => ({ id: 'x1', sv_id: 0, name: text }));
    const change = await open(add);
    await name('Angus');
    await press('Add');
    await waitFor(() => expect(change).toHaveBeenCalled());
    await press('Add');
    expect(add).toHaveBeenCalledTimes(1);
  });

  it('reuses the idempotency key for a retry under the same name only', async () => {
    const add = jest.fn((_name: string, _key: string) => Promise.reject(new Error('No')));
    await open((name, { getIdempotencyKey }) => add(name, getIdempotencyKey(name)));
    for (const text of ['West', 'East', 'West']) {
      await name(text);
      await press('Add');
      await screen.findByText('No');
    }
    const [west, east, westAgain] = add.mock.calls.map(([, key]) => key);
    expect(westAgain).toBe(west);
    expect(east).not.toBe(west);
  });

  it('shows why adding has failed, and keeps the typed name', async () => {
    const text = 'Breed already exists';
    const change = await open(() => Promise.reject(new Error(text)), []);
    await name('Angus');
    await press('Add');
    expect(await screen.findByText(text)).toBeOnTheScreen();
    expect(screen.getByLabelText('Breed name').props.value).toBe('Angus');
    expect(change).not.toHaveBeenCalled();

    await name('Angus 2');
    expect(screen.queryByText(text)).toBeNull();
  });

  it.each([
    ['', 'Required'],
    ['a!', 'Should only contain alphabets numbers and spaces'],
    ['ab', 'Should not be less than 3 characters'],
  ])('rejects the name %p', async (text, message) => {
    const add = jest.fn();
    await open(add);
    await name(text);
    await press('Add');
    expect(screen.getByText(message)).toBeOnTheScreen();
    expect(add).not.toHaveBeenCalled();
  });
});
