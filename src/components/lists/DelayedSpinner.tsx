import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { LOADING_DELAY_MS, spacing, themeColors } from '../theme';

/** A spinner that appears only if loading takes longer than a moment, so that it doesn't flash. */
export function DelayedSpinner() {
  const t = useTranslate();
  const [visible, setVisible] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setVisible(true), LOADING_DELAY_MS.spinner);
    return () => clearTimeout(timer);
  }, []);
  return (
    <View style={styles.container}>
      {visible && (
        <ActivityIndicator size="large" color={themeColors.action} aria-label={t('LOADING')} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flexGrow: 1, minHeight: 120, padding: spacing.xl, justifyContent: 'center' },
});
