import { colors } from './colors';

/** Rows in one page of a pull. */
export const ITEM_PER_PAGE = 200;

/** Milliseconds between the dashboard's checks whether to sync. */
export const DEFAULT_AUTO_SYNC_TIMER = 300000;

/** Asks a pull for everything there ever was. */
export const DEFAULT_DATE = '1970-01-01T00:00:00Z';

/** The earliest day that can be picked. */
export const DEFAULT_MINIMUM_DATE = '1800-01-01T00:00:00.000Z';

/** The row of `metaData` that keeps when the user last saw a sync succeed. */
export const UISYNC = 'UISync';

/** Where a postponed update is remembered. */
export const UPDATED_VERSION_KEY = 'updatedVersion';

export const LOCAL_STORAGE_KEYS = { USER_DATA: 'USER_DATA', ONBOARDING: 'ONBOARDING' } as const;

/** What a report is sorted by, and the state of a finished one. */
export const pdfReport = {
  cattle: 'cattle',
  visualId: 'VisualId',
  activities: 'activities',
  earTag: 'EarTag',
  succeeded: 'Succeeded',
} as const;

/** The ear tag colour on which a tick must be black to be seen. */
export const white = '#FFFFFF';

export const meterSquarePerAcre = 4046.85642;

/** Where a pasture's map opens when the device won't say where it is. */
export const defaultLocation = { longitude: -73.98513, latitude: 40.748817 } as const;

/** How a pasture is drawn on the map. */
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
