import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { IconButton } from '@/components/IconButton';
import { Icon } from '@/components/icons/Icon';
import { Card } from '@/components/records/Card';
import { FactTable } from '@/components/records/FactTable';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { size, themeColors } from '@/components/theme';
import { getTranslatedRoleName } from '@/constants/userRolesAndPermissions';
import { useTranslate } from '@/localization/i18n';
import { useUser } from '@/store/ranchDataHooks';
import { useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';
import { PasswordSheet } from './PasswordSheet';

interface Props {
  title: string;
  tabs: ReactNode;
}

export function MyProfile({ title, tabs }: Props) {
  const t = useTranslate();
  const navigation = useNavigation();
  const user = useUser();
  const { fullName, email } = user;
  const { ranch, language } = useAppSelector(({ user }) => user);
  const { say, toast } = useActionRunner();
  const [changingPassword, setChangingPassword] = useState(false);

  return (
    <Screen
      tinted
      header={
        <>
          <Header
            title={title}
            onBack={navigation.goBack}
            bottomLine={false}
            right={
              <IconButton
                icon="edit"
                label={t('EDIT_PROFILE')}
                onPress={() => openRoute('EditProfile')}
              />
            }
          />
          {tabs}
        </>
      }
      toast={toast}
    >
      <Card>
        <FactTable
          dividers
          facts={[
            { label: t('PROFILE_FULL_NAME'), value: fullName },
            // `long` gives the e-mail address the whole width of the card, because it rarely fits
            // into half of it.
            { label: t('PROFILE_EMAIL'), value: email, long: true },
            { label: t('PROFILE_ROLE'), value: getTranslatedRoleName(user, t) },
            { label: t('PROFILE_RANCH_NAME'), value: ranch?.name },
            { label: t('PROFILE_LANGUAGE_NAME'), value: language?.name },
          ]}
        />
      </Card>
      <Card onPress={() => setChangingPassword(true)} style={styles.row}>
        <Text variant="item" style={styles.grow}>
          {t('CHANGE_PASSWORD')}
        </Text>
        <Icon name="right" color={themeColors.quiet} />
      </Card>
      <PasswordSheet
        open={changingPassword}
        onClose={() => setChangingPassword(false)}
        onChanged={() => say(t('PASSWORD_UPDATED'))}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: size.field },
  grow: { flex: 1 },
});
