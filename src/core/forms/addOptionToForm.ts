import { eq } from 'drizzle-orm';
import type { ListKind } from '@/constants/choiceLists';
import { database } from '@/database/database';
import type { FormField, FormOption } from '@/database/tables/jsonColumnContents';
import { forms } from '@/database/tables/listsAndForms';
import { createAsyncAction } from '@/store/asyncAction';
import type { FormDefinition } from '@/store/recordTypes';
import type { Dispatch } from '@/store/store';
import { isSameName } from '@/utils/texts';
import { addNewCommonEnum } from '../lists/editChoiceLists';
import { getEnumData } from '../lists/readChoiceLists';
import { changeOptionsOfEachField } from './locallyAddedOptions';
import { getFormData } from './readForm';
import { FormManager } from './tableManager';

/**
 * Adds an option to a field of the stored activity form. Reads the form again first, because a sync
 * may have replaced it.
 */
const storeOption = createAsyncAction(
  'UPDATE_FORM',
  async (form: FormDefinition, dataKey: string, added: FormOption) => {
    await database.write(async (writer) => {
      const stored = await FormManager.byLocalId(form.id, writer);
      if (!stored) throw new Error('The form is no longer on this phone');
      const groups = changeOptionsOfEachField(stored.forms ?? [], (options, key) =>
        key === dataKey ? [...options, added] : options,
      );
      await FormManager.updateWhere(writer, eq(forms.id, form.id), { forms: groups });
    });
    return getFormData(form.dataKey);
  },
);

/**
 * Adds an option to a field of an activity form, and adds the value to the ranch's list. If the
 * list already has a value with this name, that value becomes the option.
 */
export const addFormOption =
  (form: FormDefinition, { dataKey, entityType }: FormField, name: string) =>
  async (dispatch: Dispatch): Promise<FormOption> => {
    const kind = entityType as ListKind;
    const existing = (await getEnumData(kind)).find(
      (value) => !value.isDelete && isSameName(value.name, name),
    );
    const value = existing ?? (await dispatch(addNewCommonEnum(kind, name))).added;
    const option = { id: value.id, sv_id: value.sv_id, name: value.name };
    await dispatch(storeOption(form, dataKey, option));
    return option;
  };
