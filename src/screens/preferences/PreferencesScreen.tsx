import { useTranslate } from '@/localization/i18n';
import { PreferencesForm } from './PreferencesForm';

/** The preferences by themselves, for who needs one of them in the middle of something else. */
export function PreferencesScreen() {
  const t = useTranslate();
  return <PreferencesForm title={t('RANCH_PREFERENCES')} />;
}
