import { eq } from 'drizzle-orm';
import type { FormField } from '@/database/tables/jsonColumnContents';
import { forms } from '@/database/tables/listsAndForms';
import type { FormDefinition, ListValue } from '@/store/recordTypes';
import { ACTIVITY_FORMS } from '../../../backend/catalogue/activityForms';
import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, signIn, startPhone, sync } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  phone = await startPhone(backend.apiUrl);
  await signIn(phone);
});
afterAll(() => backend.close());

const KEY = 'FeedingActivityForm';
const open = async (formKey = KEY) => {
  await phone.store.dispatch(phone.getForm(formKey));
  return phone.store.getState().form.forms as FormDefinition;
};
const fieldOf = ({ forms }: FormDefinition, dataKey = 'ActivityFeedTypeId') =>
  forms?.flat().find((field) => field.dataKey === dataKey) as FormField;
const feeds = async () => fieldOf(await open()).selectionValues;
const names = async () => (await feeds()).map(({ name }) => name);

test('forms that could not be pulled are pulled by the next sync', async () => {
  backend.faults([{ path: '/form', status: 500 }]);
  await sync(phone);
  expect(await open()).toBeUndefined();

  backend.faults([]);
  await sync(phone);
  expect(await open()).toMatchObject({ name: 'FEEDING', sv_id: 10 });
  expect(phone.store.getState().form.allForms).toHaveLength(ACTIVITY_FORMS.length);
});

test('a pull updates the fields of a form, but not its name', async () => {
  const { id } = await open();
  const old = { name: 'Hay', forms: [], description: 'old' };
  await phone.database.write((writer) =>
    phone.FormManager.updateWhere(writer, eq(forms.id, id), old),
  );
  await phone.pullForms();
  expect(await open()).toMatchObject({ id, name: 'Hay', description: 'old' });
  expect(await names()).not.toEqual([]);
  expect(await phone.FormManager.all()).toHaveLength(ACTIVITY_FORMS.length);
});

test('a response without forms is accepted, and the stored forms stay', async () => {
  const body = { statusCode: 200, success: true, message: '', errors: [], result: null };
  backend.faults([{ path: '/form', times: 1, body }]);
  await phone.pullForms();
  expect(await phone.FormManager.all()).toHaveLength(ACTIVITY_FORMS.length);
});

test('an option that was added offline is offered at once and after a sync', async () => {
  phone.hardware.setConnected(false);
  const form = await open();
  const before = await names();
  const option = await phone.store.dispatch(
    phone.addFormOption(form, fieldOf(form), ' Beet pulp '),
  );
  expect(phone.store.getState().form.forms).toEqual(await open());
  expect(await names()).toEqual([...before, 'Beet pulp']);
  expect(phone.store.getState().commonEnum.commonEnum.ActivityFeedType).toEqual(
    await phone.getEnumData('ActivityFeedType'),
  );

  // The option that was added on the phone stays, even if a pulled form does not contain it yet.
  phone.hardware.setConnected(true);
  await phone.pullForms();
  expect((await feeds()).at(-1)).toMatchObject({ id: option.id, name: 'Beet pulp', sv_id: 0 });

  await sync(phone);
  // The option keeps its local id, because it may be selected in an open form.
  const options = (await feeds()).filter(({ name }) => name === 'Beet pulp');
  expect(options).toEqual([{ ...option, sv_id: expect.any(Number) }]);
  expect(options[0]?.sv_id).toBeGreaterThan(0);
});

test('an added option gets the server id of its list value, and disappears when the value is deleted', async () => {
  const form = await open();
  const { id } = await phone.store.dispatch(phone.addFormOption(form, fieldOf(form), 'Molasses'));
  // The list value was sent to the server, but the form that contains it was not pulled yet.
  backend.faults([{ path: '/form', status: 500 }]);
  await sync(phone);
  const value = (await phone.getEnumData('ActivityFeedType')).find(
    (row) => row.id === id,
  ) as ListValue;
  expect(value.sv_id).toBeGreaterThan(0);
  expect((await feeds()).at(-1)).toEqual({ id, sv_id: value.sv_id, name: 'Molasses' });

  await phone.store.dispatch(phone.deleteCommonEnum(value));
  expect(await names()).not.toContain('Molasses');
});

test('an option with the name of an existing list value uses this value', async () => {
  const form = await open();
  const list = await phone.getEnumData('ActivityFeedType');
  const existing = list.find(({ isDelete }) => !isDelete) as ListValue;
  const option = await phone.store.dispatch(
    phone.addFormOption(form, fieldOf(form), ` ${existing.name.toUpperCase()}`),
  );
  expect(option).toEqual({ id: existing.id, sv_id: existing.sv_id, name: existing.name });
  expect(await phone.getEnumData('ActivityFeedType')).toHaveLength(list.length);
});
