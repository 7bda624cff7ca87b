import { meterSquarePerAcre } from '@/constants/app';

export type AreaUnit = 'acres' | 'hectares';

const SQUARE_METRES_PER_HECTARE = 10_000;

/** Which of the two a ranch's label means, such as "ha". */
export const areaUnit = (label: string): AreaUnit => (/^h/i.test(label) ? 'hectares' : 'acres');

/** An outline's area as it stands in a form: `areaText(12.5, 'Acres')` is "12.500". */
export const areaText = (acres: number, label: string) =>
  (areaUnit(label) === 'acres'
    ? acres
    : (acres * meterSquarePerAcre) / SQUARE_METRES_PER_HECTARE
  ).toFixed(3);
