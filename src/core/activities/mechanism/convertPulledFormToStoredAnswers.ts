import type { FormEntry, IdAndName } from '@/database/tables/jsonColumnContents';

/**
 * How the choices of a list field in a pulled form are stored. 'split' stores their ids and their
 * names as two entries. 'splitUnlessEmpty' does this only if there are any choices. 'whole' stores
 * the list unchanged.
 */
export type ListFieldStorage = 'split' | 'splitUnlessEmpty' | 'whole';

/**
 * Remembers the results of `toDataKey`, because the same few keys occur in thousands of records.
 */
const dataKeyCache = new Map<string, string>();

/**
 * Converts the name of a property to the key of a form field: both `activityDate` and
 * `activity_date` become `ActivityDate`.
 */
function toDataKey(property: string): string {
  const cached = dataKeyCache.get(property);
  if (cached) return cached;
  const key = property.replace(/(?:^|_)(.?)/g, (_, first: string) => first.toUpperCase());
  dataKeyCache.set(property, key);
  return key;
}

function createEntries(dataKey: string, value: unknown, lists: ListFieldStorage): FormEntry[] {
  const whole = [{ dataKey, dataValue: value }];
  if (lists === 'whole' || !Array.isArray(value)) return whole;
  const isSplit = value.length > 0 ? typeof value[0] === 'object' : lists === 'split';
  if (!isSplit) return whole;
  const choices: IdAndName[] = value;
  return [
    { dataKey, dataValues: choices.map(({ id }) => id) },
    {
      dataKey: `${dataKey}Name`,
      dataValues: choices.length > 0 ? choices.map(({ name }) => name) : [''],
    },
  ];
}

/** Converts the fields of a pulled form to the entries that are stored in `activityFormData`. */
export const convertPulledFormToStoredAnswers = (
  own: object,
  notes: string | null,
  lists: ListFieldStorage,
): FormEntry[] => [
  ...Object.entries(own).flatMap(([property, value]) =>
    createEntries(toDataKey(property), value, lists),
  ),
  { dataKey: 'notes', dataValue: notes },
];

export const isFieldAnswered = ({ dataValue, dataValues }: FormEntry) =>
  (dataValue ?? dataValues ?? null) !== null;
