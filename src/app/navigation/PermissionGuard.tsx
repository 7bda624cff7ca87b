import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import type { RouteKey } from '@/screens/routes';
import { useAppSelector } from '@/store/store';
import { canOpenScreen } from './screenPermissions';

interface Props {
  route: RouteKey;
  children: ReactNode;
}

/**
 * Shows a screen only if the user has the permission to open it. The menu contains only permitted
 * screens, but a tap on a push notification can open any screen.
 */
export const PermissionGuard = ({ route, children }: Props) =>
  useAppSelector(({ user }) => canOpenScreen(user, route)) ? children : <Denied />;

function Denied() {
  const t = useTranslate();
  const navigation = useNavigation();
  return (
    <Screen header={<Header onBack={navigation.goBack} bottomLine={false} />}>
      <EmptyState
        illustration="workers"
        message={t('PERMISSION_DENIED')}
        description={t('PERMISSION_DENIED_DESCRIPTION')}
      />
    </Screen>
  );
}
