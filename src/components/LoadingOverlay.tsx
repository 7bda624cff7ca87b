import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, StyleSheet } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { supportsNativeDriver } from '@/platform/nativeDriver';
import Logo from '../../assets/logo.svg';
import { Text } from './Text';
import { LOADING_DELAY_MS, spacing, themeColors } from './theme';

/**
 * Covers the parent component with a spinner, so that users can't press anything below. Screens
 * show it with `<Screen loading={saving}>`.
 */
export function LoadingScreen({ message }: { message?: string }) {
  const t = useTranslate();
  // The cover fades in after a short delay, so that it doesn't flash if loading takes only a
  // moment.
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(opacity, {
      toValue: 1,
      delay: LOADING_DELAY_MS.cover,
      duration: 250,
      useNativeDriver: supportsNativeDriver,
    }).start();
  }, [opacity]);
  return (
    <Animated.View role="status" aria-busy style={[styles.cover, { opacity }]}>
      <Logo width={250} height={150} color={themeColors.action} fill={themeColors.action} />
      <ActivityIndicator color={themeColors.onAction} aria-label={message || t('LOADING')} />
      {message ? (
        <Text variant="item" color={themeColors.onAction} style={styles.message}>
          {message}
        </Text>
      ) : null}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    zIndex: 20,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.l,
    padding: spacing.edge,
    backgroundColor: themeColors.curtain,
  },
  message: { textAlign: 'center' },
});
