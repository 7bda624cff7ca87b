import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Icon } from '@/components/icons/Icon';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { useOnline } from '@/store/ranchDataHooks';
import { useAppSelector } from '@/store/store';
import { timeDifference } from '@/utils/ageAndTimeAgoTexts';
import { parseDateValue } from '@/utils/parseDates';

/** Shows the time of the last sync, or that a sync is running, or that the device is offline. */
export function SyncStatus() {
  const t = useTranslate();
  const online = useOnline();
  const { loading, lastSyncTime, syncIconError } = useAppSelector(({ sync }) => sync);
  const now = useCurrentTime();
  const last = parseDateValue(lastSyncTime).getTime();
  const ago = last ? timeDifference(last, Math.max(last, now)) : '';
  const synced = `${t('LAST_SYNC')} ${ago}`.trim();
  return (
    <View role="status" style={styles.status}>
      <Text color={themeColors.quiet} style={styles.text}>
        {loading ? t('SYNC_IN_PROGRESS') : online ? synced : t('NO_INETERNET')}
      </Text>
      {loading ? (
        <ActivityIndicator aria-hidden size={18} color={themeColors.action} />
      ) : (
        <Icon
          name={!online ? 'offline' : syncIconError ? 'syncFailed' : 'synced'}
          size={18}
          color={online ? themeColors.link : themeColors.quiet}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The line is as high as the spinner that appears during a sync, so that the content below
  // doesn't move.
  status: { flexDirection: 'row', alignItems: 'center', gap: spacing.s, minHeight: 22 },
  text: { flexShrink: 1 },
});
