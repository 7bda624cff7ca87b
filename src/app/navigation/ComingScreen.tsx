import { DrawerActions, useNavigation } from '@react-navigation/native';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';

interface Props {
  area: TranslationKey;
  /** A tab has the menu in its header, every other screen the way back. */
  tab: boolean;
}

/** Stands for a screen that is not built yet. */
export function ComingScreen({ area, tab }: Props) {
  const t = useTranslate();
  const navigation = useNavigation();
  const way = tab
    ? { onMenu: () => navigation.dispatch(DrawerActions.openDrawer()) }
    : { onBack: navigation.goBack };
  return (
    <Screen header={<Header title={t(area)} {...way} />}>
      <EmptyState
        scene="pastures"
        message={`${t(area)} is on its way`}
        description="We are still building this part of Ranch Records."
      />
    </Screen>
  );
}
