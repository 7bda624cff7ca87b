import { t } from '@/localization/i18n';
import { getErrorMessage } from '@/services/http/responseEnvelope';

/** What a screen says of a failure: one that has no words of its own is told all the same. */
export const failureText = (failure: unknown): string =>
  getErrorMessage(failure) || t('SCREEN_FAILED');
