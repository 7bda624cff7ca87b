import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, StyleSheet } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { supportsNativeDriver } from '@/platform/nativeDriver';
import Logo from '../../assets/logo.svg';
import { Text } from './Text';
import { motion, space, tone } from './theme';

/** Covers what it stands in and takes all touches. Screens have it by `<Screen loading={saving}>`. */
export function LoadingScreen({ message }: { message?: string }) {
  const t = useTranslate();
  // What is done at once does not flash.
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(opacity, {
      toValue: 1,
      delay: motion.press,
      duration: motion.label,
      useNativeDriver: supportsNativeDriver,
    }).start();
  }, [opacity]);
  return (
    <Animated.View role="status" aria-busy style={[styles.cover, { opacity }]}>
      <Logo width={250} height={150} color={tone.action} fill={tone.action} />
      <ActivityIndicator color={tone.onAction} aria-label={message || t('LOADING')} />
      {message ? (
        <Text variant="item" color={tone.onAction} style={styles.message}>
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
    gap: space.l,
    padding: space.edge,
    backgroundColor: tone.curtain,
  },
  message: { textAlign: 'center' },
});
