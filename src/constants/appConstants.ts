import { colors } from './colors';

/** Number of records in one page of a pull. */
export const ITEM_PER_PAGE = 200;

/** Milliseconds between the dashboard's checks whether a sync is due. */
export const DEFAULT_AUTO_SYNC_TIMER = 300000;

/** Watermark with which a pull returns all records. */
export const DEFAULT_DATE = '1970-01-01T00:00:00Z';

/** Earliest day that date fields accept. */
export const DEFAULT_MINIMUM_DATE = '1800-01-01T00:00:00.000Z';

/** Key of the `metaData` row with the time of the last successful sync, as shown to the user. */
export const UISYNC = 'UISync';

/** Storage key of the app update that the user has postponed. */
export const UPDATED_VERSION_KEY = 'updatedVersion';

export const LOCAL_STORAGE_KEYS = { USER_DATA: 'USER_DATA', ONBOARDING: 'ONBOARDING' } as const;

/**
 * Values in requests for PDF reports: categories, sort fields, and the state of a finished report.
 */
export const pdfReport = {
  cattle: 'cattle',
  visualId: 'VisualId',
  activities: 'activities',
  earTag: 'EarTag',
  succeeded: 'Succeeded',
} as const;

/** The ear tag colour that needs a black tick mark instead of a white one. */
export const white = '#FFFFFF';

export const meterSquarePerAcre = 4046.85642;

/** Position at which the map of a new pasture opens if the device's position is unknown. */
export const defaultLocation = { longitude: -73.98513, latitude: 40.748817 } as const;

/** Colours and sizes for drawing a pasture on the map. */
export const layerStyles = {
  polygon: { fillColor: colors.mapFillColor },
  line: { lineColor: colors.mapLineColor, lineWidth: 2 },
  circle: {
    circleColor: colors.mapCircleColor,
    circleRadius: 4,
    circleStrokeWidth: 2,
    circleStrokeColor: colors.mapCircleStrokeColor,
  },
} as const;
