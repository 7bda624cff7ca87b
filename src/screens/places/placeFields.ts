import type { Field } from '@/components/fields/Fields';
import { matches, required, type Validator } from '@/components/fields/validators';
import { FREQUENCY_TYPE } from '@/constants/options';
import { OWNED, ownershipById, PASTURE_MAINTENANCE_TYPES } from '@/constants/ownership';
import type { Translate } from '@/localization/translationKey';
import type { Pasture } from '@/store/rows';
import { outlineCorners } from '@/utils/outlines';
import { only7NumberAnd3Decimal } from '@/utils/patterns';
import { type Drawing, newDrawing, storedDrawing } from './outlineDrawing';

export interface PlaceValues {
  POLYGON: Drawing;
  TYPES: number;
  NAME: string;
  ACRES: string;
  COST_PRICE: string;
  DATE_OF_PAYMENT: Date | string | null;
  FREQUENCY: number | null;
  /** Only shown. It stands in the start, too, or the form would count as changed. */
  ANIMAL_COUNT: undefined;
}

export const newPlace: PlaceValues = {
  POLYGON: newDrawing,
  TYPES: OWNED,
  NAME: '',
  ACRES: '',
  COST_PRICE: '',
  DATE_OF_PAYMENT: null,
  FREQUENCY: null,
  ANIMAL_COUNT: undefined,
};

export const placeValues = (place: Pasture): PlaceValues => ({
  POLYGON: storedDrawing(outlineCorners(place.polygon)),
  TYPES: place.pastureOwnershipId ?? 0,
  NAME: place.name ?? '',
  ACRES: place.acres ?? '',
  COST_PRICE: place.cost ? String(place.cost) : '',
  DATE_OF_PAYMENT: place.paymentDate || '',
  FREQUENCY: place.pastureFrequencyId ?? 0,
  ANIMAL_COUNT: undefined,
});

export type PlaceField = Field<PlaceValues>;

/** Fields that only some kinds of ownership ask for. */
const asked = (name: 'COST_PRICE' | 'DATE_OF_PAYMENT' | 'FREQUENCY') => ({
  name,
  shown: ({ TYPES }: PlaceValues) => ownershipById(TYPES)?.asks.includes(name) ?? false,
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
export function placeFields({ t, units, places, place }: Given): PlaceField[] {
  const name: PlaceField = {
    name: 'NAME',
    label: 'PASTURE_NAME',
    placeholder: place ? 'NOTES_PLACEHOLDER' : 'PASTURE_PLACEHOLDER',
    checks: [required, isFree(places, place)],
    capitalize: !place,
    maxLength: 50,
  };
  const area: PlaceField = {
    name: 'ACRES',
    label: 'AREA',
    placeholder: place ? 'AREA_PLACEHOLDER' : 'PLACEHOLDER_AREA',
    control: 'amount',
    unit: units.area,
    maxLength: 10,
  };
  const ownership: PlaceField = {
    name: 'TYPES',
    label: 'PASTURE_OWNERSHIP',
    control: 'pills',
    options: PASTURE_MAINTENANCE_TYPES(t),
    required: true,
  };
  const terms: PlaceField[] = [
    {
      ...asked('COST_PRICE'),
      label: 'COST',
      placeholder: 'COST_PLACEHOLDER',
      control: 'amount',
      checks: [matches(only7NumberAnd3Decimal, 'ONLY_7NUMBER_3DECIMAL')],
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
