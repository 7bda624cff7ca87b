import type { Field } from '@/components/fields/Fields';
import { matchesPattern, required, type Validator } from '@/components/fields/validators';
import {
  OWNED,
  PASTURE_MAINTENANCE_TYPES,
  pastureOwnershipById,
} from '@/constants/pastureOwnership';
import { FREQUENCY_TYPE } from '@/constants/selectOptions';
import type { Translate } from '@/localization/translationKey';
import type { Pasture } from '@/store/rows';
import { outlineCorners } from '@/utils/pastureOutlines';
import { only7NumberAnd3Decimal } from '@/utils/validationPatterns';
import { drawingOfStoredOutline, emptyDrawing, type OutlineDrawing } from './outlineDrawing';

export interface PastureFormValues {
  POLYGON: OutlineDrawing;
  TYPES: number;
  NAME: string;
  ACRES: string;
  COST_PRICE: string;
  DATE_OF_PAYMENT: Date | string | null;
  FREQUENCY: number | null;
  /** Only shown. It stands in the start, too, or the form would count as changed. */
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

export const pastureFormValues = (place: Pasture): PastureFormValues => ({
  POLYGON: drawingOfStoredOutline(outlineCorners(place.polygon)),
  TYPES: place.pastureOwnershipId ?? 0,
  NAME: place.name ?? '',
  ACRES: place.acres ?? '',
  COST_PRICE: place.cost ? String(place.cost) : '',
  DATE_OF_PAYMENT: place.paymentDate || '',
  FREQUENCY: place.pastureFrequencyId ?? 0,
  ANIMAL_COUNT: undefined,
});

export type PastureField = Field<PastureFormValues>;

/** Fields that only some kinds of ownership ask for. */
const asked = (name: 'COST_PRICE' | 'DATE_OF_PAYMENT' | 'FREQUENCY') => ({
  name,
  shown: ({ TYPES }: PastureFormValues) =>
    pastureOwnershipById(TYPES)?.extraFields.includes(name) ?? false,
});

/** The first of that name is the one that counts; it may be the pasture itself. */
const isFree =
  (places: readonly Pasture[], place: Pasture | undefined): Validator =>
  (value) => {
    const name = value.toLowerCase();
    const other = places.find((one) => one.name?.toLowerCase() === name);
    return other && other.sv_id !== place?.sv_id ? 'PASTURE_ALREADY_EXISTS' : undefined;
  };

interface Given {
  t: Translate;
  units: { area: string; money: string };
  places: readonly Pasture[];
  /** The pasture that is changed; none for a new one. */
  place?: Pasture;
}

/** The form of a pasture. What it is called comes first for a new one, how it is held for an old one. */
export function pastureFields({ t, units, places, place }: Given): PastureField[] {
  const name: PastureField = {
    name: 'NAME',
    label: 'PASTURE_NAME',
    placeholder: place ? 'NOTES_PLACEHOLDER' : 'PASTURE_PLACEHOLDER',
    checks: [required, isFree(places, place)],
    capitalize: !place,
    maxLength: 50,
  };
  const area: PastureField = {
    name: 'ACRES',
    label: 'AREA',
    placeholder: place ? 'AREA_PLACEHOLDER' : 'PLACEHOLDER_AREA',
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
  const terms: PastureField[] = [
    {
      ...asked('COST_PRICE'),
      label: 'COST',
      placeholder: 'COST_PLACEHOLDER',
      control: 'amount',
      checks: [matchesPattern(only7NumberAnd3Decimal, 'ONLY_7NUMBER_3DECIMAL')],
      unit: units.money,
      maxLength: 13,
    },
    {
      ...asked('DATE_OF_PAYMENT'),
      label: 'PAYMENT_DATE',
      placeholder: 'PICK_DATE',
      control: 'date',
    },
    {
      ...asked('FREQUENCY'),
      label: 'FREQUENCY',
      placeholder: 'SELECT_FREQUENCY',
      control: 'select',
      options: FREQUENCY_TYPE(t),
      hideSearch: true,
    },
  ];
  return place ? [ownership, name, ...terms, area] : [name, area, ownership, ...terms];
}
