import { act, fireEvent, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { AnimalManager } from '@/core/animals/tableManager';
import { store } from '@/store/store';
import { sync } from '@/sync/sync';
import { renderScreen } from '../../tests/helpers/renderScreen';
import { startServerAndSignIn } from '../../tests/helpers/signedInApp';
import { AddOrEditAnimalScreen } from './animal/AddOrEditAnimalScreen';
import { GroupsScreen } from './groups/GroupsScreen';
import { AddPastureScreen } from './pastures/AddPastureScreen';
import { WorkersScreen } from './workers/WorkersScreen';

jest.mock('axios', () => jest.requireActual('axios/dist/node/axios.cjs'));
jest.mock('@fastify/static', () => ({}));

let ranch: Awaited<ReturnType<typeof startServerAndSignIn>>;

beforeAll(async () => {
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  ranch = await startServerAndSignIn();
});
afterAll(() => ranch.backend.close());

const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
const pick = async (field: string, name: string) => {
  await press(new RegExp(`^${field},`));
  await fireEvent.press(await screen.findByRole('radio', { name }));
};

interface Form {
  Screen: ComponentType;
  /** Opens the form and fills in the fields that are the same for both records. */
  open?: () => Promise<unknown>;
  /** The field that identifies the record, and its values for two records. */
  field: string;
  names: [string, string];
  save: string;
  success: RegExp;
  /** Returns the values of this field in all records. */
  stored: () => Promise<string[]>;
}

const readNames = async (path: string) =>
  (await ranch.office.get(path)).result.map(({ name }: { name: string }) => name);

const forms: Record<string, Form> = {
  // Comes first, because the list of locations shows only the newest ones without scrolling.
  animal: {
    Screen: AddOrEditAnimalScreen,
    async open() {
      await fireEvent.press(screen.getByRole('radio', { name: 'Steer' }));
      await pick('Breed', 'Holstein');
      await pick('Location', 'Creek Meadow');
    },
    field: 'Ear Tag',
    names: ['W1', 'E1'],
    save: 'Save',
    success: /Animal Added Successfully/,
    stored: async () => (await AnimalManager.all()).map(({ visualId }) => visualId ?? ''),
  },
  group: {
    Screen: GroupsScreen,
    open: () => press('Add New Group'),
    field: 'Group Name',
    names: ['West', 'East'],
    save: 'Add',
    success: /add another group/,
    stored: () => readNames('/common/cattle-groups'),
  },
  location: {
    Screen: AddPastureScreen,
    field: 'Location Name',
    names: ['West', 'East'],
    save: 'Add',
    success: /^Do you want to add another location/,
    stored: () => readNames('/common/pastures'),
  },
  "location in an animal's form": {
    Screen: AddOrEditAnimalScreen,
    async open() {
      await press(/^Location,/);
      await press('Add New Location');
    },
    field: 'Location Name',
    names: ['North', 'South'],
    save: 'Add',
    success: /^(south|xnorth)$/i,
    stored: () => readNames('/common/pastures'),
  },
  worker: {
    Screen: WorkersScreen,
    async open() {
      await press('Add Worker');
      await type('Full Name', 'Dee Fox');
    },
    field: 'Email',
    names: ['dee@example.com', 'eli@example.com'],
    save: 'Add',
    success: /An email has been sent/,
    stored: async () => ranch.backend.mails().map(({ to }) => to),
  },
};

/**
 * Opens a form and adds a record. The server adds it, but the response is lost. A sync then
 * downloads the record, while the form is still open.
 */
async function addWithLostResponse({ Screen, open, field, save }: Form, name: string) {
  await renderScreen(Screen, {
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: true } }] as never,
  });
  await open?.();
  await type(field, name);
  ranch.backend.faults([{ path: '*', method: 'POST', drop: 'answer' }]);
  await press(save);
  await screen.findByText('No Internet Connection');
  ranch.backend.faults([]);
  await act(() => sync(store.dispatch, false));
}

describe.each(Object.entries(forms))('after a lost response to a new %s', (_, form) => {
  const [first, next] = form.names;

  test('the next one from the same form does not replace it', async () => {
    await addWithLostResponse(form, first);
    await type(form.field, next);
    await press(form.save);
    await screen.findByText(form.success);
    expect(await form.stored()).toEqual(expect.arrayContaining([first, next]));
  });

  test('a retry with other capitals adds no second one', async () => {
    const name = `x${first}`;
    await addWithLostResponse(form, name);
    await type(form.field, name.toUpperCase());
    await press(form.save);
    await screen.findByText(form.success);
    const stored = (await form.stored()).map((one) => one.toLowerCase());
    expect(stored.filter((one) => one === name.toLowerCase())).toHaveLength(1);
  });
});
