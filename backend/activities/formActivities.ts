/*
 * Checks activities that are sent as filled forms and converts them to the common activity format.
 * `formActivityBody` works out which form was filled and holds the entries against the field
 * definitions of that form. `parseFormActivity` takes a body checked in this way, reads the
 * entries that the application added, and builds one subject for each animal. Both depend on
 * `filledForm`, because a form that is not listed in `FORM_KINDS` travels under the key of the
 * treatment form but keeps its own fields.
 */
import { z } from 'zod';
import { evaluateFormula } from '../../src/utils/formula';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { type FormField, INPUT_TYPES, type InputType, toResponseKey } from '../catalogue/formField';
import { ACTIVITY_FORMS } from '../catalogue/forms';
import { idExists, unknownIdMessage } from '../http/existingIdSchemas';
import { InvalidRequest } from '../http/response';
import { id } from '../http/valueSchemas';
import type { Animal } from '../store/records';
import type { ParsedActivity } from './defineActivityKind';
import { fromLocalTime } from './localTime';

interface FormKind {
  /** Name under which an answer carries the filled form. */
  member: string;
  /** The form's date, where it is not called `activityDate`. */
  date?: string;
  effect?: Partial<Animal>;
  /**
   * Passed on as `setsOpenStatus`, so it concerns animals that have no breeding status yet.
   */
  opens?: true;
}

/**
 * A listing here also decides the key of the request: `requestFormKey` keeps the key of a listed
 * form and maps other forms to the treatment form. Adding or removing a form therefore changes the
 * key under which `filledForm` expects it.
 */
const FORM_KINDS: Record<string, FormKind> = {
  ObservationActivityForm: { member: 'observationResponse' },
  BreedingSoundnessExam: { member: 'breedingSoundnessExam' },
  RecordHeatActivityForm: { member: 'recordHeatResponse' },
  SemenCollectionActivityForm: { member: 'semenCollection' },
  MilkingSessionActivityForm: { member: 'milkingSession' },
  MilkEvaluationActivityForm: { member: 'milkEvaluation' },
  BodyConditionScoreActivityForm: { member: 'bodyConditionScore' },
  VaccinationActivityForm: { member: 'vaccination' },
  WithdrawalActivityForm: { member: 'withdrawalResponse' },
  FeedingActivityForm: { member: 'feeding' },
  PromoteToReplacementHeiferActivityForm: {
    member: 'promotionResponse',
    effect: { animalTypeId: 4, animalGenderId: 0 },
    opens: true,
  },
  TreatmentActivityForm: { member: 'activityTreatment', date: 'treatmentDate' },
};

const TREATMENT = 'TreatmentActivityForm';

/** Applications send as a treatment what they have no request of its own for. */
export const requestFormKey = (form: string) => (form in FORM_KINDS ? form : TREATMENT);

const entry = z.strictObject({
  dataKey: z.string().min(1),
  dataValue: z.unknown().optional(),
  dataValues: z.array(z.unknown()).optional(),
});
type Entry = z.output<typeof entry>;

export const formFields = (form: string) =>
  ACTIVITY_FORMS.find(({ dataKey }) => dataKey === form)?.fields.flat() ?? [];

/** The form that was filled, which the kind of the activity tells. */
const filledForm = ({ formDataKey, data }: { formDataKey: string; data: Entry[] }) => {
  // Without this entry, or if its type belongs to a form that is sent under another key,
  // `formDataKey` itself is used, and `parseFormActivity` decides whether the type fits.
  const kind = data.findLast(({ dataKey }) => dataKey === 'ActivityTypeId');
  const form = ACTIVITY_TYPES.find(({ id }) => id === kind?.dataValue)?.form;
  return form && requestFormKey(form) === formDataKey ? form : formDataKey;
};

export const formActivityBody = z
  .strictObject({
    formDataKey: z.enum(ACTIVITY_FORMS.map(({ dataKey }) => dataKey)),
    data: z.array(entry),
  })
  .superRefine((body, { addIssue }) => {
    // Uses the fields of the form that was filled. A check against `formDataKey` would reject
    // fields that only exist in a form sent as a treatment.
    for (const problem of problemsIn(formFields(filledForm(body)), body.data)) addIssue(problem);
  });
type FormBody = z.output<typeof formActivityBody>;

/** What the application adds to the filled form. */
const ADDED = new Set([
  'ActivityIdentifier',
  'ActivityFEBatchId',
  'ActivityCreatedOn',
  'ActivityTypeId',
  'ActivityDate',
]);

const number = z.number().nullable();
const words = z.string().nullable();
/**
 * An empty text is accepted as well as null, and `strayChoices` skips both because they are not
 * numbers.
 */
const chosen = z.union([z.int(), z.literal('')]).nullable();
const date = z.iso.datetime({ local: true }).nullable();
const many = z.union([z.array(z.int()), z.null()]);

/** What each kind of input leaves in the form. */
const VALUES: Record<FormField['fieldTypeId'], z.ZodType> = {
  [INPUT_TYPES.text]: words,
  [INPUT_TYPES.notes]: words,
  [INPUT_TYPES.formula]: words,
  [INPUT_TYPES.number]: number,
  [INPUT_TYPES.decimal]: number,
  [INPUT_TYPES.pills]: chosen,
  [INPUT_TYPES.select]: chosen,
  [INPUT_TYPES.selectMany]: many,
  [INPUT_TYPES.date]: date,
  [INPUT_TYPES.dateTime]: date,
};

/**
 * A list wins over a single value. An entry with neither counts as null, which the schemas in
 * `VALUES` accept.
 */
const valueIn = ({ dataValue, dataValues }: Entry) => dataValues ?? dataValue ?? null;

const CHOICES: InputType[] = [INPUT_TYPES.pills, INPUT_TYPES.select, INPUT_TYPES.selectMany];

/** What was chosen in a field without being one of its options. */
const strayChoices = ({ fieldTypeId, entityType, selectionValues }: FormField, value: unknown) => {
  // `flat` lets a single id and a list of ids go through the same check. Fields of other kinds
  // give no ids and so no stray choices.
  const ids = CHOICES.includes(fieldTypeId)
    ? [value].flat().filter((id) => typeof id === 'number')
    : [];
  return entityType
    ? ids.filter((id) => !idExists(entityType, id))
    : ids.filter((id) => !selectionValues.some((option) => option.id === id));
};

/** How high a value may be; a formula follows the other ones, as on the phone. */
const highest = ({ rules }: FormField, values: Record<string, unknown>) => {
  const bounds = rules.flatMap((rule) => (rule.name === 'max' ? [rule.max] : []));
  // A formula without a result sets no limit. With a fixed bound of 10 and a formula that gives 7,
  // the limit is 7. Without a `max` rule, `Math.min()` gets no arguments and returns Infinity, so
  // no number is too high.
  const numbers = bounds.map((max) =>
    typeof max === 'number' ? max : (evaluateFormula(max, values) ?? Number.POSITIVE_INFINITY),
  );
  return Math.min(...numbers);
};

/** Holds the filled form against its definition: each entry is a field's value, or the name of what was chosen. */
const problemsIn = (fields: FormField[], data: Entry[]) => {
  const byKey = new Map(fields.map((field) => [field.dataKey, field]));
  const names = new Set(
    fields.flatMap(({ dataKey, entityType }) => [`${dataKey}Name`, `${entityType}Name`]),
  );
  // Formulas can refer to other fields, so the values are collected before the first entry is
  // checked.
  const values = Object.fromEntries(data.map((entry) => [entry.dataKey, valueIn(entry)]));
  return data.flatMap((entry) => {
    const { dataKey } = entry;
    if (ADDED.has(dataKey)) return [];
    const field = byKey.get(dataKey);
    if (!field) return names.has(dataKey) ? [] : `${dataKey}: the form has no such field`;
    const value = valueIn(entry);
    const result = VALUES[field.fieldTypeId].safeParse(value);
    if (!result.success) return `${dataKey}: ${result.error.issues[0]?.message}`;
    const most = highest(field, values);
    // Only numbers are compared. The value of a formula field arrives as text and is not held
    // against a limit.
    if (typeof value === 'number' && value > most) return `${dataKey}: must be ${most} or less`;
    return strayChoices(field, value).map(
      (id) => `${dataKey}: ${unknownIdMessage(field.entityType ?? 'option', id)}`,
    );
  });
};

/** The filled form as it is answered: chosen values of a list come back as ids with their names. */
const filled = (fields: FormField[], data: Entry[]) => {
  const entries = new Map(data.map((entry) => [entry.dataKey, valueIn(entry)]));
  const values: Record<string, unknown> = {};
  for (const [key, value] of entries) {
    // The names of a list are not answered as a field of their own, since `withNames` puts them
    // into the list. For `BullsName`, cutting off four characters gives `Bulls`: if that entry is
    // a list, `BullsName` is skipped, but next to a single value it stays.
    const namesList = key.endsWith('Name') && Array.isArray(entries.get(key.slice(0, -4)));
    if (ADDED.has(key) || namesList) continue;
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
  // Names belong to ids by position. For ids 4 and 9 with only one name sent, 4 gets that name and
  // 9 gets the name of its option, or an empty text if there is no such option.
  return ids.map((id, index) => ({
    id,
    name: names[index] ?? options.find((option) => option.id === id)?.name ?? '',
  }));
};

const added = z.object({
  ActivityIdentifier: z.array(id).min(1),
  ActivityFEBatchId: z.string().min(1),
  ActivityCreatedOn: z.iso.datetime(),
  ActivityTypeId: z.int().positive(),
  ActivityDate: z.iso.datetime({ local: true }).nullish(),
});

/** An activity whose fields come from a form definition. */
export const parseFormActivity = (body: FormBody, timeZone: string): ParsedActivity => {
  const { formDataKey, data } = body;
  const form = filledForm(body);
  const fields = formFields(form);
  // The key of the request selects these settings, so a form sent as a treatment is answered under
  // the member of a treatment.
  const kind = FORM_KINDS[formDataKey];
  if (!kind) throw new InvalidRequest([`${formDataKey}: there is no such form`]);
  // Of several entries with one key, as `ActivityDate` has, the last one counts.
  const sent = added.safeParse(
    Object.fromEntries(data.map((entry) => [entry.dataKey, valueIn(entry)])),
  );
  if (!sent.success) {
    throw new InvalidRequest(
      sent.error.issues.map(({ path, message }) => `${path.join('.')}: ${message}`),
    );
  }
  const { ActivityCreatedOn, ActivityDate, ActivityTypeId } = sent.data;
  // If the type does not go with the key, `filledForm` has fallen back to `formDataKey`, and this
  // comparison rejects the request.
  if (!ACTIVITY_TYPES.some((type) => type.id === ActivityTypeId && type.form === form)) {
    throw new InvalidRequest([
      `ActivityTypeId: ${formDataKey} does not record kind ${ActivityTypeId}`,
    ]);
  }
  const moment = fromLocalTime(timeZone, ActivityDate ?? ActivityCreatedOn);
  const activityDate = new Date(moment).toISOString();
  const notes = data.find(({ dataKey }) => dataKey === 'Notes');
  // The date and the form key come after the filled fields, so they replace fields of the same
  // name.
  const values = {
    ...filled(fields, data),
    [kind.date ?? 'activityDate']: activityDate,
    formDataKey,
  };
  return {
    activityTypeId: ActivityTypeId,
    activityDate,
    activityCreatedOn: ActivityCreatedOn,
    notes: notes ? String(valueIn(notes) ?? '') : '',
    frontendBatchId: sent.data.ActivityFEBatchId,
    member: kind.member,
    subjects: sent.data.ActivityIdentifier.map((animalId) => ({
      animalId,
      date: activityDate,
      values,
      effect: kind.effect && (() => kind.effect ?? {}),
      setsOpenStatus: kind.opens,
    })),
  };
};
