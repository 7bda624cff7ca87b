import type { FieldDefinition, FormFieldsState } from '@/components/fields/FormFields';
import { matchesPattern, required, type Validator } from '@/components/fields/validators';
import {
  findPastureOwnershipById,
  OWNED,
  PASTURE_MAINTENANCE_TYPES,
} from '@/constants/pastureOwnershipChoices';
import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';
import type { Pasture } from '@/store/recordTypes';
import { only7NumberAnd3Decimal } from '@/utils/inputPatterns';
import { getOutlineCorners } from '@/utils/pastureGeometry';
import { isSameName } from '@/utils/texts';
import { createDrawingFromOutline, emptyDrawing, type OutlineDrawing } from './outlineDrawing';

const FREQUENCY_TYPE = (t: Translate) => toChoices(t, [1, 'MONTHLY'], [2, 'YEARLY']);

export interface PastureFormValues {
  POLYGON: OutlineDrawing;
  TYPES: number;
  NAME: string;
  ACRES: string;
  COST_PRICE: string;
  DATE_OF_PAYMENT: Date | string | null;
  FREQUENCY: number | null;
  /**
   * The read-only field with the number of animals. It needs an initial value, because the app
   * would otherwise think that the user has changed the form.
   */
  ANIMAL_COUNT: undefined;
}

export const newPastureValues: PastureFormValues = {
  POLYGON: emptyDrawing,
  TYPES: OWNED,
  NAME: '',
  ACRES: '',
  COST_PRICE: '',
  DATE_OF_PAYMENT: null,
  FREQUENCY: null,
  ANIMAL_COUNT: undefined,
};

export const getPastureFormValues = (pasture: Pasture): PastureFormValues => ({
  POLYGON: createDrawingFromOutline(getOutlineCorners(pasture.polygon)),
  TYPES: pasture.pastureOwnershipId ?? 0,
  NAME: pasture.name ?? '',
  ACRES: pasture.acres ?? '',
  COST_PRICE: pasture.cost ? String(pasture.cost) : '',
  DATE_OF_PAYMENT: pasture.paymentDate || '',
  FREQUENCY: pasture.pastureFrequencyId ?? 0,
  ANIMAL_COUNT: undefined,
});

export type PastureField = FieldDefinition<PastureFormValues>;

/**
 * Returns the properties of a form field that is visible only for some types of ownership, such as
 * the price of a leased pasture.
 */
const forSomeOwnerships = (name: 'COST_PRICE' | 'DATE_OF_PAYMENT' | 'FREQUENCY') => ({
  name,
  shown: ({ TYPES }: PastureFormValues) =>
    findPastureOwnershipById(TYPES)?.extraFields.includes(name) ?? false,
});

/**
 * Returns a validator that rejects the name of another pasture. If several stored pastures have the
 * same name, the first one in the list may keep it.
 */
const isUnusedName =
  ({ pastures, pasture, wasSent }: Options): Validator =>
  (value) => {
    if (wasSent(value)) return undefined;
    const sameName = pastures.find(({ name }) => isSameName(name, value));
    return sameName && sameName.sv_id !== pasture?.sv_id ? 'PASTURE_ALREADY_EXISTS' : undefined;
  };

interface Options {
  t: Translate;
  units: { area: string; money: string };
  pastures: readonly Pasture[];
  /** The pasture that the form edits; undefined if the form adds one. */
  pasture?: Pasture;
  wasSent: FormFieldsState<PastureFormValues>['wasSent'];
}

/**
 * Returns the fields of the form for a pasture. The first field is the name for a new pasture, and
 * the ownership for an existing one.
 */
export function createPastureFields(options: Options): PastureField[] {
  const { t, units, pasture } = options;
  const name: PastureField = {
    name: 'NAME',
    label: 'PASTURE_NAME',
    placeholder: pasture ? 'NOTES_PLACEHOLDER' : 'PASTURE_PLACEHOLDER',
    checks: [required, isUnusedName(options)],
    capitalize: !pasture,
    maxLength: 50,
  };
  const area: PastureField = {
    name: 'ACRES',
    label: 'AREA',
    placeholder: pasture ? 'AREA_PLACEHOLDER' : 'PLACEHOLDER_AREA',
    control: 'amount',
    unit: units.area,
    maxLength: 10,
  };
  const ownership: PastureField = {
    name: 'TYPES',
    label: 'PASTURE_OWNERSHIP',
    control: 'pills',
    options: PASTURE_MAINTENANCE_TYPES(t),
    required: true,
  };
  const paymentFields: PastureField[] = [
    {
      ...forSomeOwnerships('COST_PRICE'),
      label: 'COST',
      placeholder: 'COST_PLACEHOLDER',
      control: 'amount',
      checks: [matchesPattern(only7NumberAnd3Decimal, 'ONLY_7NUMBER_3DECIMAL')],
      unit: units.money,
      maxLength: 13,
    },
    {
      ...forSomeOwnerships('DATE_OF_PAYMENT'),
      label: 'PAYMENT_DATE',
      placeholder: 'PICK_DATE',
      control: 'date',
    },
    {
      ...forSomeOwnerships('FREQUENCY'),
      label: 'FREQUENCY',
      placeholder: 'SELECT_FREQUENCY',
      control: 'select',
      options: FREQUENCY_TYPE(t),
      hideSearch: true,
    },
  ];
  return pasture
    ? [ownership, name, ...paymentFields, area]
    : [name, area, ownership, ...paymentFields];
}
