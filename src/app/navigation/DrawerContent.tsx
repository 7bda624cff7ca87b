import type { DrawerContentComponentProps } from '@react-navigation/drawer';
import { useTranslation } from 'react-i18next';
import { Button } from '@/components/Button';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { logout } from '@/core/session/session';
import { useAppDispatch, useAppSelector } from '@/store/store';

export function DrawerContent({ navigation }: DrawerContentComponentProps) {
  const { t } = useTranslation();
  const dispatch = useAppDispatch();
  const { userInfo, ranch } = useAppSelector((state) => state.user);
  return (
    <Screen header={<Header onBack={() => navigation.closeDrawer()} />}>
      <Text variant="title">{userInfo?.fullName}</Text>
      <Text>{ranch?.name}</Text>
      <Button look="secondary" label={t('LOGOUT')} onPress={() => dispatch(logout())} />
    </Screen>
  );
}
