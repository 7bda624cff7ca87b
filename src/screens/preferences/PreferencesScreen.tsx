import { useTranslate } from '@/localization/i18n';
import { PreferencesForm } from './PreferencesForm';

/** The ranch's preferences as a screen of their own, without the tabs of the user's profile. */
export function PreferencesScreen() {
  const t = useTranslate();
  return <PreferencesForm title={t('RANCH_PREFERENCES')} />;
}
