import type { TranslationKey } from '@/localization/translationKey';
import { colors } from './colors';

/** Rows in one page of a pull; the notifications come in smaller ones. */
export const ITEM_PER_PAGE = 200;
export const ITEM_PER_PAGE1 = 100;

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

/** Providers of a social sign-in, as the back end names them. */
export const GOOGLE = 'google';
export const APPLE = 'apple';

/** What a report is sorted by, and the state of a finished one. */
export const visualId = 'VisualId';
export const activityDate = 'ActivityDate';
export const pdfReport = {
  cattle: 'cattle',
  visualId: 'VisualId',
  activities: 'activities',
  earTag: 'EarTag',
  succeeded: 'Succeeded',
} as const;

/** The most characters of a weight and of a sale price. */
export const textFieldMaxLength = { toFifteen: 15, toThirteen: 13 } as const;

/** The one currency unit that stands before its amount. */
export const dollarSign = '$';

/** The ear tag colour on which a tick must be black to be seen. */
export const defaultWhiteString = 'White';

/** A finance filter's fields as the records name them; others keep their names. */
export const keyMapping = {
  FINANCE_TYPE: 'financeTypeId',
  INCOME_EXPENSE_DETAIL: 'financeDetailId',
  INCOME_EXPENSE_LOCAL_DETAIL: 'financeDetailLocalId',
  PAYMENT_DATE_FROM: 'paymentDateFrom',
  PAYMENT_DATE_TO: 'paymentDateTo',
  RECORD_FROM: 'recordFrom',
  RECORD_TO: 'recordTo',
} as const;

/** The rows of the profile, from top to bottom: a field of the user and its label. */
export const userInfoLabelMapping = {
  fullName: 'PROFILE_FULL_NAME',
  email: 'PROFILE_EMAIL',
  roleName: 'PROFILE_ROLE',
  ranchName: 'PROFILE_RANCH_NAME',
  languageName: 'PROFILE_LANGUAGE_NAME',
} as const satisfies Record<string, TranslationKey>;

export const profileTabs = { PROFILE: 'PROFILE', PREFERENCES: 'PREFERENCES' } as const;

export const groupNameLabel = 'GROUP_NAME' satisfies TranslationKey;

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
