import type { Reader } from '@/database/database';
import type { FormField, FormOption } from '@/database/tables/jsonColumnContents';
import type { ListValue } from '@/store/recordTypes';
import { isSameName } from '@/utils/texts';
import { ListValueManager } from '../lists/tableManagers';
import { repairServerDefinedFormFields } from './formFields';

/**
 * Returns whether the option of a form field was added on this device. The id of such an option is
 * the local id of its list value.
 */
const isAddedLocally = (option: FormOption): option is FormOption & { id: string } =>
  typeof option.id === 'string';

type Groups = FormField[][];

/** Returns the fields of a form, each with the options that `change` returns for the field. */
export const changeOptionsOfEachField = (
  groups: Groups,
  change: (options: FormOption[], dataKey: string) => FormOption[],
): Groups =>
  repairServerDefinedFormFields(groups).map((group) =>
    group.map((field) => ({
      ...field,
      selectionValues: change(field.selectionValues, field.dataKey),
    })),
  );

/**
 * Returns the fields of a pulled form with the options that were added on this device. They replace
 * the server's copies of these options, because an open form may contain their local ids. `stored`
 * is the stored form after `refreshAddedFormOptions`.
 */
export function mergeAddedFormOptions(pulled: Groups, stored: Groups): Groups {
  const storedFields = stored.flat();
  return changeOptionsOfEachField(pulled, (options, dataKey) => {
    const storedOptions =
      storedFields.find((field) => field.dataKey === dataKey)?.selectionValues ?? [];
    const added = storedOptions.filter(isAddedLocally);
    const isCopy = ({ id, name }: FormOption) =>
      added.some((one) => (one.sv_id ? one.sv_id === id : isSameName(one.name, name)));
    return [...options.filter((option) => !isCopy(option)), ...added];
  });
}

/**
 * Updates the form options that were added on this device from their list values: the name and the
 * server id may have changed. Options whose list value was deleted are removed.
 */
export async function refreshAddedFormOptions(stored: Groups, reader?: Reader): Promise<Groups> {
  const groups = repairServerDefinedFormFields(stored);
  const options = groups.flat().flatMap(({ selectionValues }) => selectionValues);
  const added = await ListValueManager.byLocalIds(
    options.filter(isAddedLocally).map(({ id }) => id),
    reader,
  );
  const values = new Map<unknown, ListValue>(added.map((value) => [value.id, value]));
  return changeOptionsOfEachField(groups, (options) =>
    options.flatMap((option) => {
      if (!isAddedLocally(option)) return option;
      const value = values.get(option.id);
      return value && !value.isDelete ? { ...option, name: value.name, sv_id: value.sv_id } : [];
    }),
  );
}
