import { StyleSheet, View } from 'react-native';
import { titleCase } from '@/components/capitalization';
import { Icon } from '@/components/icons/Icon';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { socialSignIn } from '@/platform/socialSignIn';
import GoogleLogo from '../../../assets/google.svg';
import type { SocialProvider } from './useSocialSignIn';

const LOGO = 20;

const labels = {
  signIn: {
    text: 'SIGN_IN_WITH',
    google: 'SIGN_IN_WITH_GOOGLE',
    apple: 'SIGN_IN_WITH_APPLE',
  },
  signUp: {
    text: 'SIGNUP_WITH',
    google: 'SIGNUP_WITH_GOOGLE',
    apple: 'SIGNUP_WITH_APPLE',
  },
} as const;

interface Props {
  purpose: keyof typeof labels;
  disabled: boolean;
  onPress: (provider: SocialProvider) => void;
}

export function SocialSignInButtons({ purpose, disabled, onPress }: Props) {
  const t = useTranslate();
  if (!socialSignIn.isAvailable) return null;
  const button = (provider: SocialProvider) => (
    <Touchable
      aria-label={t(labels[purpose][provider])}
      disabled={disabled}
      onPress={() => onPress(provider)}
      style={[styles.button, disabled && styles.off]}
    >
      <Text variant="item">{titleCase(t(labels[purpose].text))}</Text>
      {provider === 'google' ? (
        <GoogleLogo width={LOGO} height={LOGO} />
      ) : (
        <Icon name="apple" size={LOGO + 4} color={themeColors.title} />
      )}
    </Touchable>
  );
  return (
    <View style={styles.row}>
      {button('google')}
      {button('apple')}
    </View>
  );
}

const styles = StyleSheet.create({
  // If a button's label does not fit into half of the screen's width, the button takes the whole
  // width.
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.m },
  button: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.s,
    minHeight: 48,
    paddingHorizontal: spacing.m,
    borderWidth: 1,
    borderColor: themeColors.title,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.page,
  },
  off: { opacity: 0.5 },
});
