import type { Animal, Pasture } from '../../src/store/recordTypes';
import type { Phone } from '../helpers/phone';
import { isOwnersPhone, saveField } from './editFieldsAndFindLostEdits';

/** The animal form and the pasture form that are open on each phone. */
const openForms = new WeakMap<object, { animal?: Animal; pasture?: Pasture }>();

function getOpenForms(phone: Phone) {
  const forms = openForms.get(phone.hardware.current) ?? {};
  openForms.set(phone.hardware.current, forms);
  return forms;
}

/**
 * Saves the animal form that the previous call opened on this phone, so its data may be outdated.
 * Then opens the form of `nextRecord`.
 */
export async function editAnimal(phone: Phone, nextRecord: Animal, value: string): Promise<void> {
  const forms = getOpenForms(phone);
  const openedRecord = forms.animal ?? nextRecord;
  forms.animal = nextRecord;
  const values = phone.initialAnimalFormValues(openedRecord);
  const field = isOwnersPhone(phone) ? 'EID' : 'CATTLE_NAME';
  const form = { ...values, [field]: value };
  await saveField(`animal ${openedRecord.sv_id}`, field, values[field] ?? '', value, () =>
    phone.store.dispatch(phone.updateAnimals(openedRecord.sv_id, form, openedRecord)),
  );
}

export async function editPasture(phone: Phone, nextRecord: Pasture, value: string): Promise<void> {
  const forms = getOpenForms(phone);
  const openedRecord = forms.pasture ?? nextRecord;
  forms.pasture = nextRecord;
  const field = isOwnersPhone(phone) ? 'description' : 'acres';
  const newValue = isOwnersPhone(phone) ? value : value.replaceAll('.', '');
  await saveField(`pasture ${openedRecord.sv_id}`, field, openedRecord[field], newValue, () =>
    phone.store.dispatch(phone.savePasture({ [field]: newValue }, openedRecord)),
  );
}
