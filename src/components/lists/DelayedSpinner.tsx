import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { motion, space, tone } from '../theme';

/** Where something is about to appear. What is there in a moment does not flash. */
export function DelayedSpinner() {
  const t = useTranslate();
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), motion.label);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View style={styles.waiting}>
      {late && <ActivityIndicator size="large" color={tone.action} aria-label={t('LOADING')} />}
    </View>
  );
}

const styles = StyleSheet.create({
  waiting: { flexGrow: 1, minHeight: 120, padding: space.xl, justifyContent: 'center' },
});
