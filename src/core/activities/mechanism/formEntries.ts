import type { FormEntry, IdAndName } from '@/database/tables/jsonTypes';

/** How the choices of a pulled form become answers: ids beside their names, or each list as it is. */
export type ListFormat = 'split' | 'splitUnlessEmpty' | 'whole';

/** There are few, and each stands in thousands of records. */
const dataKeys = new Map<string, string>();

/** `activityDate` and `activity_date` become `ActivityDate`, the key of the form's field. */
function dataKey(member: string): string {
  const known = dataKeys.get(member);
  if (known) return known;
  const key = member.replace(/(?:^|_)(.?)/g, (_, first: string) => first.toUpperCase());
  dataKeys.set(member, key);
  return key;
}

function entries(dataKey: string, value: unknown, lists: ListFormat): FormEntry[] {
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

/** A pulled form as the answers that a phone stores. */
export const toFormEntries = (
  own: object,
  notes: string | null,
  lists: ListFormat,
): FormEntry[] => [
  ...Object.entries(own).flatMap(([member, value]) => entries(dataKey(member), value, lists)),
  { dataKey: 'notes', dataValue: notes },
];

export const isAnswered = ({ dataValue, dataValues }: FormEntry) =>
  (dataValue ?? dataValues ?? null) !== null;
