import { z } from 'zod';
import { evaluateFormula } from '../../src/utils/fieldFormula';
import { ACTIVITY_FORMS } from '../catalogue/activityForms';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import {
  FORM_CONTROL_TYPE_IDS,
  type FormControlTypeId,
  type FormField,
  toResponseKey,
} from '../catalogue/defineForm';
import { MalformedRequestError } from '../http/apiResponsesAndErrors';
import { createUnknownIdMessage, isIdOfExistingRecord } from '../http/existingIdSchemas';
import { id } from '../http/valueSchemas';
import type { Animal } from '../store/recordTypes';
import type { ParsedActivity } from './defineActivityKind';
import { localTimeToTimestamp } from './localTime';

interface FormActivityKind {
  /** Name of the response field that contains the data of the filled form. */
  responseKey: string;
  /**
   * Name of the response field that contains the date of the activity, if it is not `activityDate`.
   */
  date?: string;
  /** Fields of the animal that the activity changes, with their new values. */
  effect?: Partial<Animal>;
  /**
   * True if the activity sets the breeding status to "open" (not pregnant) for animals that have no
   * breeding status yet.
   */
  setsOpenStatus?: true;
}

/** Activity kinds that are sent as filled forms, by the key of the form. */
const FORM_ACTIVITY_KINDS: Record<string, FormActivityKind> = {
  ObservationActivityForm: { responseKey: 'observationResponse' },
  BreedingSoundnessExam: { responseKey: 'breedingSoundnessExam' },
  RecordHeatActivityForm: { responseKey: 'recordHeatResponse' },
  SemenCollectionActivityForm: { responseKey: 'semenCollection' },
  MilkingSessionActivityForm: { responseKey: 'milkingSession' },
  MilkEvaluationActivityForm: { responseKey: 'milkEvaluation' },
  BodyConditionScoreActivityForm: { responseKey: 'bodyConditionScore' },
  VaccinationActivityForm: { responseKey: 'vaccination' },
  WithdrawalActivityForm: { responseKey: 'withdrawalResponse' },
  FeedingActivityForm: { responseKey: 'feeding' },
  PromoteToReplacementHeiferActivityForm: {
    responseKey: 'promotionResponse',
    effect: { animalTypeId: 4, animalGenderId: 0 },
    setsOpenStatus: true,
  },
  TreatmentActivityForm: { responseKey: 'activityTreatment', date: 'treatmentDate' },
};

const TREATMENT_FORM = 'TreatmentActivityForm';

/**
 * Returns the form key that the app sends to the server for a filled form. If the app has no code
 * for a form, it sends the key of the treatment form.
 */
export const getFormKeySentByApp = (form: string) =>
  form in FORM_ACTIVITY_KINDS ? form : TREATMENT_FORM;

const formEntry = z.strictObject({
  dataKey: z.string().min(1),
  dataValue: z.unknown().optional(),
  dataValues: z.array(z.unknown()).optional(),
});
type FormEntry = z.output<typeof formEntry>;

/** Returns the field definitions of a form. */
export const getFieldsOfActivityForm = (form: string) =>
  ACTIVITY_FORMS.find(({ dataKey }) => dataKey === form)?.fields.flat() ?? [];

/**
 * Returns the key of the form that the user has filled. The app sends some forms with the key of
 * the treatment form, so the activity type decides which form it was.
 */
const filledFormKey = ({ formDataKey, data }: { formDataKey: string; data: FormEntry[] }) => {
  const typeEntry = data.findLast(({ dataKey }) => dataKey === 'ActivityTypeId');
  const form = ACTIVITY_TYPES.find(({ id }) => id === typeEntry?.dataValue)?.form;
  return form && getFormKeySentByApp(form) === formDataKey ? form : formDataKey;
};

export const formActivityBodySchema = z
  .strictObject({
    formDataKey: z.enum(ACTIVITY_FORMS.map(({ dataKey }) => dataKey)),
    data: z.array(formEntry),
  })
  .superRefine((body, { addIssue }) => {
    const fields = getFieldsOfActivityForm(filledFormKey(body));
    for (const problem of findProblems(fields, body.data)) addIssue(problem);
  });
type FormBody = z.output<typeof formActivityBodySchema>;

/**
 * Keys of the values that the app adds to every filled form, such as the date and the activity
 * type.
 */
const COMMON_KEYS = new Set([
  'ActivityIdentifier',
  'ActivityFEBatchId',
  'ActivityCreatedOn',
  'ActivityTypeId',
  'ActivityDate',
]);

const number = z.number().nullable();
const text = z.string().nullable();
const option = z.union([z.int(), z.literal('')]).nullable();
const date = z.iso.datetime({ local: true }).nullable();
const options = z.union([z.array(z.int()), z.null()]);

/** Schema of the entered value for each type of form control. */
const VALUE_SCHEMAS: Record<FormField['fieldTypeId'], z.ZodType> = {
  [FORM_CONTROL_TYPE_IDS.text]: text,
  [FORM_CONTROL_TYPE_IDS.notes]: text,
  [FORM_CONTROL_TYPE_IDS.formula]: text,
  [FORM_CONTROL_TYPE_IDS.number]: number,
  [FORM_CONTROL_TYPE_IDS.decimal]: number,
  [FORM_CONTROL_TYPE_IDS.pills]: option,
  [FORM_CONTROL_TYPE_IDS.select]: option,
  [FORM_CONTROL_TYPE_IDS.selectMany]: options,
  [FORM_CONTROL_TYPE_IDS.date]: date,
  [FORM_CONTROL_TYPE_IDS.dateTime]: date,
};

const entryValue = ({ dataValue, dataValues }: FormEntry) => dataValues ?? dataValue ?? null;

const OPTION_INPUT_TYPES: FormControlTypeId[] = [
  FORM_CONTROL_TYPE_IDS.pills,
  FORM_CONTROL_TYPE_IDS.select,
  FORM_CONTROL_TYPE_IDS.selectMany,
];

/**
 * Returns the invalid ids in a form field: ids that were sent as chosen options but are not among
 * the field's options.
 */
const findInvalidOptions = (
  { fieldTypeId, entityType, selectionValues }: FormField,
  value: unknown,
) => {
  const ids = OPTION_INPUT_TYPES.includes(fieldTypeId)
    ? [value].flat().filter((id) => typeof id === 'number')
    : [];
  return entityType
    ? ids.filter((id) => !isIdOfExistingRecord(entityType, id))
    : ids.filter((id) => !selectionValues.some((option) => option.id === id));
};

/**
 * Returns the maximum value of a form field. The maximum can be a formula with the values of other
 * fields.
 */
const maxValue = ({ rules }: FormField, values: Record<string, unknown>) => {
  const limits = rules.flatMap((rule) => (rule.name === 'max' ? [rule.max] : []));
  const numbers = limits.map((max) =>
    typeof max === 'number' ? max : (evaluateFormula(max, values) ?? Number.POSITIVE_INFINITY),
  );
  return Math.min(...numbers);
};

/**
 * Validates a filled form and returns error messages. Each form entry must contain either the value
 * of a field or the name of a chosen option.
 */
const findProblems = (fields: FormField[], data: FormEntry[]) => {
  const byKey = new Map(fields.map((field) => [field.dataKey, field]));
  const optionNameKeys = new Set(
    fields.flatMap(({ dataKey, entityType }) => [`${dataKey}Name`, `${entityType}Name`]),
  );
  const values = Object.fromEntries(data.map((entry) => [entry.dataKey, entryValue(entry)]));
  return data.flatMap((entry) => {
    const { dataKey } = entry;
    if (COMMON_KEYS.has(dataKey)) return [];
    const field = byKey.get(dataKey);
    if (!field) return optionNameKeys.has(dataKey) ? [] : `${dataKey}: the form has no such field`;
    const value = entryValue(entry);
    const result = VALUE_SCHEMAS[field.fieldTypeId].safeParse(value);
    if (!result.success) return `${dataKey}: ${result.error.issues[0]?.message}`;
    const max = maxValue(field, values);
    if (typeof value === 'number' && value > max) return `${dataKey}: must be ${max} or less`;
    return findInvalidOptions(field, value).map(
      (id) => `${dataKey}: ${createUnknownIdMessage(field.entityType ?? 'option', id)}`,
    );
  });
};

/**
 * Converts a filled form to the format of the server's responses, which contain the id and the name
 * of each chosen option.
 */
const toResponseValues = (fields: FormField[], data: FormEntry[]) => {
  const entries = new Map(data.map((entry) => [entry.dataKey, entryValue(entry)]));
  const values: Record<string, unknown> = {};
  for (const [key, value] of entries) {
    const isListOfNames = key.endsWith('Name') && Array.isArray(entries.get(key.slice(0, -4)));
    if (COMMON_KEYS.has(key) || isListOfNames) continue;
    values[toResponseKey(key)] = Array.isArray(value)
      ? withNames(fields, key, value, entries)
      : value;
  }
  return values;
};

const withNames = (
  fields: FormField[],
  key: string,
  ids: unknown[],
  entries: Map<string, unknown>,
) => {
  const names = [entries.get(`${key}Name`)].flat();
  const options = fields.find(({ dataKey }) => dataKey === key)?.selectionValues ?? [];
  return ids.map((id, index) => ({
    id,
    name: names[index] ?? options.find((option) => option.id === id)?.name ?? '',
  }));
};

/**
 * Schema of the values that the app adds to every filled form, such as the date and the activity
 * type.
 */
const commonEntries = z.object({
  ActivityIdentifier: z.array(id).min(1),
  ActivityFEBatchId: z.string().min(1),
  ActivityCreatedOn: z.iso.datetime(),
  ActivityTypeId: z.int().positive(),
  ActivityDate: z.iso.datetime({ local: true }).nullish(),
});

/**
 * Converts a filled form to an activity in the same format as activities that have an endpoint of
 * their own.
 */
export const parseFormActivity = (body: FormBody, timeZone: string): ParsedActivity => {
  const { formDataKey, data } = body;
  const formKey = filledFormKey(body);
  const fields = getFieldsOfActivityForm(formKey);
  const kind = FORM_ACTIVITY_KINDS[formDataKey];
  if (!kind) throw new MalformedRequestError([`${formDataKey}: there is no such form`]);
  // If a filled form contains several values for a key, such as `ActivityDate`, the last value in
  // the list is used.
  const common = commonEntries.safeParse(
    Object.fromEntries(data.map((entry) => [entry.dataKey, entryValue(entry)])),
  );
  if (!common.success) {
    throw new MalformedRequestError(
      common.error.issues.map(({ path, message }) => `${path.join('.')}: ${message}`),
    );
  }
  const { ActivityCreatedOn, ActivityDate, ActivityTypeId } = common.data;
  if (!ACTIVITY_TYPES.some((type) => type.id === ActivityTypeId && type.form === formKey)) {
    throw new MalformedRequestError([
      `ActivityTypeId: ${formDataKey} is not the form of activity type ${ActivityTypeId}`,
    ]);
  }
  const timestamp = localTimeToTimestamp(timeZone, ActivityDate ?? ActivityCreatedOn);
  const activityDate = new Date(timestamp).toISOString();
  const notes = data.find(({ dataKey }) => dataKey === 'Notes');
  const values = {
    ...toResponseValues(fields, data),
    [kind.date ?? 'activityDate']: activityDate,
    formDataKey,
  };
  return {
    activityTypeId: ActivityTypeId,
    activityDate,
    activityCreatedOn: ActivityCreatedOn,
    notes: notes ? String(entryValue(notes) ?? '') : '',
    frontendBatchId: common.data.ActivityFEBatchId,
    responseKey: kind.responseKey,
    activityEntries: common.data.ActivityIdentifier.map((animalId) => ({
      animalId,
      date: activityDate,
      values,
      effect: kind.effect && (() => kind.effect ?? {}),
      setsOpenStatus: kind.setsOpenStatus,
    })),
  };
};
