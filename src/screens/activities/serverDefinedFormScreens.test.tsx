import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { activityKinds } from '@/constants/activityKinds';
import { morphStatus } from '@/constants/tasks';
import { treatment } from '@/core/activities/kinds/formActivityKinds';
import { getActivityDetails } from '@/core/activities/wording/activityDetails';
import { AnimalManager } from '@/core/animals/tableManager';
import { FinanceManager } from '@/core/finance/tableManagers';
import { getForm } from '@/core/forms/readForm';
import { FormManager } from '@/core/forms/tableManager';
import { ListValueManager } from '@/core/lists/tableManagers';
import { TaskManager } from '@/core/tasks/tableManagers';
import { database } from '@/database/database';
import { t } from '@/localization/i18n';
import { store } from '@/store/store';
import { pickFirstDayOfLastMonth } from '../../../tests/helpers/pickFirstDayOfLastMonth';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { createSampleFormField as field } from '../../../tests/helpers/sampleFormField';
import { createServerDefinedFormScreen } from './createServerDefinedFormScreen';

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

test('an activity type that only the server knows is stored under its own name', async () => {
  await database.open();
  const selectedAnimals = await database.write(async (writer) => {
    await FormManager.insert(writer, [
      {
        dataKey: 'HoofTrimmingForm',
        forms: [
          [
            field('ActivityDate', 6),
            field('Tool', 1),
            field('Cost', 5),
            field('PaymentDate', 6),
            field('Strange', 99),
            field('Pattern', 1, { rules: [{ name: 'pattern', pattern: '(' }] }),
          ],
        ],
      },
    ]);
    return AnimalManager.insert(
      writer,
      ['A-1', 'A-2', 'A-3'].map((visualId) => ({ sv_id: 0, visualId })),
    );
  });
  jest.spyOn(console, 'warn').mockImplementation();
  const activity = { sv_id: 77, name: 'Hoof Trimming', formKey: 'HoofTrimmingForm' };
  const euros = {
    fieldKey: 'CurrencyUnit',
    fieldValue: '6',
    defaultChoices: [{ id: 6, name: 'Euro', description: '€' }],
  };
  await renderScreen(createServerDefinedFormScreen('treatment'), {
    params: { selectedAnimals, activity },
    actions: [
      { type: 'LOGIN_SUCCESS', payload: { user: { id: 4, fullName: 'Ann Lee' } } },
      { type: 'USER_PREFERENCES', payload: { data: { userPreferences: [euros] } } },
    ] as never,
  });
  await screen.findByLabelText('Tool');
  await type('Tool', 'Grinder');
  const day = await pickFirstDayOfLastMonth(/^Activity Date/);
  expect(screen.getByText('€')).toBeTruthy();
  await type('Cost', '1,200');
  expect(screen.getByText('400 € for each animal')).toBeTruthy();
  // Simulates a push notification that loads the form of another activity while the user fills in
  // this form.
  await act(() => store.dispatch(getForm('AnotherForm')));
  await press('Perform Activity');
  await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());

  const rows = await treatment.manager.all();
  expect(rows).toHaveLength(3);
  expect(rows[0]).toMatchObject({
    activityTypeId: 77,
    activityType: 'Hoof Trimming',
    activityDate: day.setHours(12),
  });
  expect(rows[0]?.activityFormData).toEqual(
    expect.arrayContaining([
      { dataKey: 'Tool', dataValue: 'Grinder' },
      { dataKey: 'Cost', dataValue: 400 },
    ]),
  );
  expect(await FinanceManager.all()).toMatchObject([{ amount: 1200, financeDetailId: 6 }]);
});

test.each([
  ['milkingSession', 'Milk Yield', '15.7', '15.7 L for each animal'],
  ['feeding', 'Quantity Feed', '20', '6.67 L for each animal'],
] as const)('the form for %s shows the "%s" of each animal', async (kind, label, typed, hint) => {
  await database.open();
  const dataKey = activityKinds[kind].formKey;
  await database.write((writer) =>
    FormManager.insert(writer, [
      { dataKey, forms: [[field(label.replace(' ', ''), 5, { unit: 'L' })]] },
    ]),
  );
  const selectedAnimals = ['A-1', 'A-2', 'A-3'].map((visualId) => ({ visualId })) as never;
  await renderScreen(createServerDefinedFormScreen(kind), { params: { selectedAnimals } });
  await screen.findByLabelText(label);
  await type(label, typed);
  expect(screen.getByText(hint)).toBeTruthy();
});

test('a value that the user adds to a list is selected in addition to the others', async () => {
  await database.open();
  const many = field('BehaviorId', 12, {
    allowAddMore: true,
    entityType: 'ActivityDiagnosis',
    selectionValues: [
      { id: 1, name: 'Calm' },
      { id: 2, name: 'Loud' },
    ] as never,
  });
  const selectedAnimals = await database.write(async (writer) => {
    await FormManager.insert(writer, [
      { dataKey: 'WithdrawalActivityForm', forms: [[field('ActivityDate', 6), many]] },
    ]);
    return AnimalManager.insert(writer, [{ sv_id: 0, visualId: 'A-9' }]);
  });
  await renderScreen(createServerDefinedFormScreen('withdrawal'), {
    params: { selectedAnimals },
    actions: [
      { type: 'LOGIN_SUCCESS', payload: { user: { id: 4, fullName: 'Ann Lee' } } },
    ] as never,
  });
  await fireEvent.press((await screen.findAllByLabelText(/^Behavior/))[0] as never);
  await fireEvent.press(await screen.findByLabelText('Calm'));
  await fireEvent.press(screen.getByRole('button', { name: /^Add New/ }));
  await fireEvent.changeText((await screen.findAllByLabelText(/Behavior/)).at(-1) as never, 'Shy');
  await fireEvent.press(screen.getAllByRole('button', { name: /^Add/ }).at(-1) as never);
  await screen.findByText(/^2 .*selected/i);
});

test('an activity that is recorded from a task completes the task', async () => {
  await database.open();
  const [selectedAnimals, [task]] = await database.write(async (writer) => {
    await FormManager.insert(writer, [
      { dataKey: 'VaccinationActivityForm', forms: [[field('VetName', 1)]] },
    ]);
    return Promise.all([
      AnimalManager.insert(writer, [{ sv_id: 0, visualId: 'A-5' }]),
      TaskManager.insert(writer, [{ name: 'Vaccinate', taskStatusId: morphStatus.PENDING }]),
    ]);
  });
  const taskId = task?.id ?? '';
  await renderScreen(createServerDefinedFormScreen('vaccination'), {
    params: { selectedAnimals, taskId },
  });
  await screen.findByLabelText('Vet Name');
  await press('Perform Activity');
  await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());
  expect(await TaskManager.byLocalId(taskId)).toMatchObject({
    taskStatusId: morphStatus.COMPLETED,
  });
});

test('a treatment can be recorded and read without a form from the server', async () => {
  await database.open();
  await database.clear();
  const selectedAnimals = await database.write(async (writer) => {
    await ListValueManager.insert(writer, [
      { sv_id: 4, name: 'Foot Rot', entityType: 'ActivityDiagnosis' },
    ]);
    return AnimalManager.insert(
      writer,
      ['A-1', 'A-2'].map((visualId) => ({ sv_id: 0, visualId })),
    );
  });
  await renderScreen(createServerDefinedFormScreen('treatment'), {
    params: { selectedAnimals },
    actions: [
      { type: 'LOGIN_SUCCESS', payload: { user: { id: 4, fullName: 'Ann Lee' } } },
      {
        type: 'GENERAL_COMMON_ENUM',
        payload: { data: { ActivityDiagnosis: await ListValueManager.all() } },
      },
    ] as never,
  });
  await screen.findByLabelText('Treatment Name');
  await type('Treatment Name', 'Foot bath');
  await fireEvent.press(screen.getAllByLabelText(/^Diagnosis/)[0] as never);
  await fireEvent.press(await screen.findByRole('radio', { name: 'Foot Rot' }));
  await type('Dosage', '2.5 ml');
  await type('Treatment Cost', '30.5');
  await press('Perform Activity');
  await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());

  const [row] = await treatment.manager.all();
  if (!row) throw new Error('No treatment was stored');
  expect(row).toMatchObject({ activityTypeId: 2, formDataKey: 'TreatmentActivityForm' });
  expect(await FinanceManager.all()).toMatchObject([{ amount: 30.5, financeDetailId: 6 }]);
  const units = { WeightUnit: 'lbs', CurrencyUnit: '$' };
  expect(await getActivityDetails(row, t, units)).toMatchObject({
    facts: expect.arrayContaining([
      { label: 'Diagnosis', value: 'Foot Rot' },
      { label: 'Dosage', value: '2.5 ml' },
      { label: 'Treatment Cost', value: '$15.25' },
    ]),
    notes: 'Foot bath',
  });
});

test('without its form, the screen shows a message and can be closed', async () => {
  await renderScreen(createServerDefinedFormScreen('observation'), { params: {} });
  expect(await screen.findByText('This form is not on your phone yet')).toBeTruthy();
  await press('Back');
  await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());
});

const choose = (name: string) => fireEvent.press(screen.getByRole('radio', { name }));

test.each([
  ['a text', () => type('Tool', 'G'), () => type('Tool', '')],
  ['a number', () => type('Cost', '7'), () => type('Cost', '')],
  ['a choice', () => choose('Lame'), () => choose('Lame')],
])(
  'leaving asks before %s is lost, but not after it was removed again',
  async (_, answer, removeAnswer) => {
    const option = { id: 1, name: 'Lame' } as never;
    const fields = [
      field('Tool', 1),
      field('Cost', 5),
      field('Gait', 2, { selectionValues: [option] }),
    ];
    await database.open();
    const form = { dataKey: 'HoofTrimmingForm', forms: [fields] };
    await database.write(async (writer) => {
      await writer.delete(FormManager.table);
      await FormManager.insert(writer, [form]);
    });
    const activity = { sv_id: 77, name: 'Hoof Trimming', formKey: form.dataKey };
    await renderScreen(createServerDefinedFormScreen('treatment'), { params: { activity } });
    await screen.findByLabelText('Tool');
    await answer();
    await press('Back');
    expect(await screen.findByText('You have unsaved data')).toBeTruthy();
    await fireEvent.press(screen.getAllByRole('button', { name: 'Cancel' })[0] as never);
    await removeAnswer();
    await press('Back');
    await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());
  },
);

test('the cost and the choices of a treatment have a tooltip', async () => {
  await database.open();
  const route = field('Route', 3, {
    showTooltip: true,
    selectionValues: [{ id: 1, name: 'Oral' } as never],
  });
  await database.write(async (writer) => {
    await writer.delete(FormManager.table);
    const forms = [[field('Cost', 5), route, field('Dosage', 1)]];
    await FormManager.insert(writer, [{ dataKey: 'TreatmentActivityForm', forms }]);
  });
  await renderScreen(createServerDefinedFormScreen('treatment'), { params: {} });
  await screen.findByLabelText('Cost');
  const icons = screen.getAllByRole('button', { name: 'More information' });
  expect(icons).toHaveLength(2);
  for (const [at, text] of [t('Cost_TOOLTIP'), t('Treatment_TOOL_TIP')].entries()) {
    await fireEvent.press(icons[at] as never);
    expect(await screen.findByText(text)).toBeTruthy();
    await fireEvent.press(screen.getByRole('button', { name: 'OK' }));
  }
});
