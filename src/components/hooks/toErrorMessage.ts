import { t } from '@/localization/i18n';
import { getErrorMessage } from '@/services/http/responseEnvelopeAndErrors';

/** Returns the message of an error for the user, or a general message if the error has none. */
export const toErrorMessage = (failure: unknown): string =>
  getErrorMessage(failure) || t('SCREEN_FAILED');
