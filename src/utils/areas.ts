import { meterSquarePerAcre } from '@/constants/appConstants';

export type AreaUnit = 'acres' | 'hectares';

const SQUARE_METRES_PER_HECTARE = 10_000;

/** Which of the two a ranch's label means, such as "ha". */
export const toAreaUnit = (label: string): AreaUnit => (/^h/i.test(label) ? 'hectares' : 'acres');

/** An outline's area as it stands in a form: `areaText(12.5, 'Acres')` is "12.500". */
export const formatArea = (acres: number, label: string) =>
  (toAreaUnit(label) === 'acres'
    ? acres
    : (acres * meterSquarePerAcre) / SQUARE_METRES_PER_HECTARE
  ).toFixed(3);
