import { sql } from 'drizzle-orm';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import type { ListKey } from '@/components/fields/listItem';
import { SelectField } from '@/components/fields/SelectField';
import { ActivityForm } from '@/components/form/ActivityForm';
import { useActivityForm } from '@/components/form/useActivityForm';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';
import { activityList } from '@/constants/activities';
import { kindsByName } from '@/core/activities/catalogue';
import type { FormActivity } from '@/core/activities/mechanism/formKind';
import { AnimalManager } from '@/core/animals/table';
import { getForm } from '@/core/forms/actions';
import { database } from '@/database/database';
import type { FormEntry, FormField } from '@/database/tables/types';
import { useTranslate } from '@/localization/i18n';
import { serverKey } from '@/localization/translationKey';
import type { FormDefinition } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { fillStore } from '@/sync/fillStore';
import { Section } from './Section';

const selectionValues = ['Angus', 'Brahman', 'Jersey'].map((name, at) => ({ id: at + 1, name }));

const inputs: [string, number, Partial<FormField>][] = [
  ['Text', 1, { rules: [{ name: 'required', required: true }] }],
  ['Amount', 5, { unit: 'lb', rules: [{ name: 'max', max: 100 }] }],
  ['Twice the amount', 19, { unit: 'lb', formulaExpression: 'Amount1 * 2' }],
  ['Count', 4, {}],
  ['Day', 6, {}],
  ['One pill', 2, { selectionValues }],
  ['Several pills', 13, { selectionValues }],
  ['One of a list', 3, { selectionValues }],
  ['Several of a list', 12, { selectionValues }],
  ['Remarks', 7, {}],
];

const sample = (name: string, groups: number): FormDefinition => ({
  ...{ id: name, name, description: '', sv_id: 0, created_at: 0, updated_at: 0 },
  dataKey: 'MilkingSessionActivityForm',
  forms: Array.from({ length: groups }, (_, group) =>
    inputs.map(([label, fieldTypeId, more], at) => ({
      dataKey: `${label.replaceAll(' ', '')}${group + 1}`,
      name: groups > 1 ? `${label} ${group + 1}` : label,
      placeholder: 'NOTES_PLACEHOLDER',
      fieldTypeId,
      rules: [],
      selectionValues: [],
      groupOrder: group,
      sortOrder: at,
      ...more,
    })),
  ),
});

const everyInput = sample('Every input', 1);
const samples = [everyInput, sample('Sixty fields', 6)];

/** Performs the activity on the first animals of the herd. */
async function perform(formDataKey: string, activityFormData: FormEntry[]) {
  const activity = activityList().find(({ formKey }) => formKey === formDataKey);
  if (!activity) throw new Error(`No activity has the form ${formDataKey}`);
  const now = new Date();
  const herd = await AnimalManager.find(sql`WHERE sv_id > 0 ORDER BY sv_id LIMIT 2`);
  const { add } = kindsByName[activity.kind] as {
    add: (activity: FormActivity) => Promise<unknown>;
  };
  await add({
    userId: 1,
    activityType: formDataKey,
    activityDate: now,
    activityCreatedOn: now,
    movementDate: now,
    notes: '',
    formDataKey,
    activityFormData,
    animals: herd.map(({ id, sv_id }) => ({ id: sv_id, animalLocalId: id })),
  });
}

/** Samples, and the forms of the ranch that is signed in on this device. */
export function Forms() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { allForms, forms } = useAppSelector(({ form }) => form);
  const [id, setId] = useState(everyInput.id);
  const definitions = [...samples, ...allForms];
  const definition = [...samples, forms].find((form) => form?.id === id);

  useEffect(() => {
    database
      .open()
      .then(() => dispatch(fillStore()))
      .catch(console.warn);
  }, [dispatch]);

  const choose = (key: ListKey) => {
    setId(String(key));
    const stored = allForms.find((form) => form.id === key);
    if (stored) dispatch(getForm(stored.dataKey));
  };

  return (
    <Section title="Forms from definitions">
      <SelectField
        label="Definition"
        options={definitions.map((form) => ({ id: form.id, name: t(serverKey(form.name)) }))}
        value={id}
        onChange={choose}
      />
      {definition && <Filled key={id} definition={definition} />}
    </Section>
  );
}

function Filled({ definition }: { definition: FormDefinition }) {
  const t = useTranslate();
  const form = useActivityForm(definition);
  const [saved, setSaved] = useState<FormEntry[]>([]);
  const save = form.submit(async (values) => {
    const answers = form.answers(values);
    if (definition.sv_id) await perform(definition.dataKey, answers);
    setSaved(answers);
  });
  return (
    <View role="form" aria-label={t(serverKey(definition.name))} style={styles.form}>
      <ActivityForm form={form} />
      <Button label="Save the form" onPress={save} />
      {saved.length > 0 && (
        <View role="status">
          {saved.map(({ dataKey, dataValue, dataValues }) => (
            <Text key={dataKey} variant="caption">
              {`${dataKey}: ${JSON.stringify(dataValues ?? dataValue)}`}
            </Text>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: space.field } });
