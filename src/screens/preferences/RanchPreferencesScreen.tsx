import { useTranslate } from '@/localization/i18n';
import { PreferencesForm } from './PreferencesForm';

/**
 * Shows the ranch's preferences on a separate screen. They are also a tab in the user's profile.
 */
export function RanchPreferencesScreen() {
  const t = useTranslate();
  return <PreferencesForm title={t('RANCH_PREFERENCES')} />;
}
