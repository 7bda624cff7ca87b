import { eq } from 'drizzle-orm';
import { forms } from '@/database/tables/listsAndForms';
import type { FormDefinition } from '@/store/recordTypes';
import { refreshAddedFormOptions } from './locallyAddedOptions';
import { FormManager } from './tableManager';

export async function getFormData(formKey: string): Promise<FormDefinition | undefined> {
  const form = await FormManager.first(eq(forms.dataKey, formKey));
  return form && { ...form, forms: await refreshAddedFormOptions(form.forms ?? []) };
}
