import { meterSquarePerAcre } from '@/constants/squareMetersPerAcre';

export type AreaUnit = 'acres' | 'hectares';

const SQUARE_METRES_PER_HECTARE = 10_000;

/** Returns the unit of area for a label from the ranch's settings, such as "ha" or "Acres". */
export const parseAreaUnit = (label: string): AreaUnit =>
  /^h/i.test(label) ? 'hectares' : 'acres';

/**
 * Formats the area of a pasture for a form field: `formatAcresInUnit(12.5, 'Acres')` returns
 * "12.500".
 */
export const formatAcresInUnit = (acres: number, label: string) =>
  (parseAreaUnit(label) === 'acres'
    ? acres
    : (acres * meterSquarePerAcre) / SQUARE_METRES_PER_HECTARE
  ).toFixed(3);
