import type { FormField, FormOption } from '@/database/tables/jsonTypes';
import type { ListValue } from '@/store/rows';
import { ListValueManager } from '../lists/tableManager';
import { sanitizeFields } from './sanitizeFields';

/** An option that was added on this phone bears its list value's local id. */
const isAddedHere = (option: FormOption): option is FormOption & { id: string } =>
  typeof option.id === 'string';

/** Names that people take for one. */
export const isSameName = (one: string | null | undefined, other: string) =>
  one?.trim().toLowerCase() === other.trim().toLowerCase();

type Groups = FormField[][];

/** The same fields, each with the options that `change` makes of its own. */
export const mapOptions = (
  groups: Groups,
  change: (options: FormOption[], dataKey: string) => FormOption[],
): Groups =>
  sanitizeFields(groups).map((group) =>
    group.map((field) => ({
      ...field,
      selectionValues: change(field.selectionValues, field.dataKey),
    })),
  );

/** A definition from the back end with what was added here and has not got into it yet. */
export function mergeAddedOptions(pulled: Groups, stored: Groups): Groups {
  const known = sanitizeFields(stored).flat();
  return mapOptions(pulled, (options, dataKey) => {
    const before = known.find((field) => field.dataKey === dataKey)?.selectionValues ?? [];
    const isMissing = ({ name }: FormOption) => !options.some((one) => isSameName(one.name, name));
    return [...options, ...before.filter(isAddedHere).filter(isMissing)];
  });
}

/** Options that were added here as their list values are now: numbered, renamed or gone. */
export async function refreshAddedOptions(stored: Groups): Promise<Groups> {
  const groups = sanitizeFields(stored);
  const options = groups.flat().flatMap(({ selectionValues }) => selectionValues);
  const added = await ListValueManager.byLocalIds(options.filter(isAddedHere).map(({ id }) => id));
  const values = new Map<unknown, ListValue>(added.map((value) => [value.id, value]));
  return mapOptions(groups, (options) =>
    options.flatMap((option) => {
      if (!isAddedHere(option)) return option;
      const value = values.get(option.id);
      return value && !value.isDelete ? { ...option, name: value.name, sv_id: value.sv_id } : [];
    }),
  );
}
