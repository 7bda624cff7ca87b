import { meterSquarePerAcre } from '@/constants/appConstants';

export type AreaUnit = 'acres' | 'hectares';

const SQUARE_METRES_PER_HECTARE = 10_000;

/** Returns the unit that a ranch's label means, such as "ha". */
export const toAreaUnit = (label: string): AreaUnit => (/^h/i.test(label) ? 'hectares' : 'acres');

/** Formats the area of an outline as form text: `formatArea(12.5, 'Acres')` is "12.500". */
export const formatArea = (acres: number, label: string) =>
  (toAreaUnit(label) === 'acres'
    ? acres
    : (acres * meterSquarePerAcre) / SQUARE_METRES_PER_HECTARE
  ).toFixed(3);
