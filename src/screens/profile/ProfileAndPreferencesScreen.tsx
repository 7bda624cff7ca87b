import { useState } from 'react';
import { Tabs } from '@/components/Tabs';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { PreferencesForm } from '../preferences/PreferencesForm';
import { MyProfile } from './MyProfile';

const tabs = [
  { name: 'PROFILE', Content: MyProfile, event: OFFBOARDING_EVENT_INFO.view_profile },
  {
    name: 'PREFERENCES',
    Content: PreferencesForm,
    event: OFFBOARDING_EVENT_INFO.ranch_preferences,
  },
] as const;

/** Tabs with the user's profile and the ranch's preferences. */
export function ProfileAndPreferencesScreen() {
  const t = useTranslate();
  const [index, setIndex] = useState(0);
  const { Content } = tabs[index] ?? tabs[0];
  return (
    <Content
      title={t('MY_PROFILE')}
      tabs={
        <Tabs
          tabs={tabs.map(({ name }) => ({ key: name, name: t(name) }))}
          index={index}
          onPress={(at) => {
            const tab = tabs[at];
            if (tab) getOffBoarding(tab.event);
            setIndex(at);
          }}
        />
      }
    />
  );
}
