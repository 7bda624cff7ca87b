/**
 * Square metres in one acre: 40468.5642 square metres are 10 acres.
 */
export const meterSquarePerAcre = 4046.85642;
