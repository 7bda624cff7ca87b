import { StyleSheet, View } from 'react-native';
import { EarTag } from '@/components/animals/EarTag';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Icon } from '@/components/icons/Icon';
import { Chip } from '@/components/records/Chip';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { findActivityKindById } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { Notification } from '@/store/recordTypes';
import { formatRelativeTime } from '@/utils/ageAndTimeAgoTexts';

const MAX_TAG_LENGTH = 8;
const shortenTag = (tag: string) =>
  tag.length > MAX_TAG_LENGTH ? `${tag.slice(0, MAX_TAG_LENGTH)}...` : tag;

interface Props {
  notification: Notification;
  onPress: () => void;
}

/**
 * List row for a notification, with its title, the time since it arrived, and the animals that it
 * is about.
 */
export function NotificationRow({ notification, onPress }: Props) {
  const t = useTranslate();
  const now = useCurrentTime();
  const largeText = useHasLargeText();
  const { taskName, isRead, isSystemGenerated, activityTypeId, created_at } = notification;
  const animals = notification.animals ?? [];
  const [first] = animals;
  const name = taskName ?? '';
  const kind = findActivityKindById(activityTypeId)?.kind;
  const variant = isRead ? 'body' : 'item';
  return (
    <Touchable onPress={onPress} style={styles.row}>
      <View aria-hidden style={styles.watermark}>
        <Icon name={kind ?? 'bell'} size={64} color={themeColors.line} />
      </View>
      <View style={[styles.dot, !isRead && styles.unread]} />
      <View style={styles.texts}>
        <View style={styles.head}>
          <View style={[styles.title, largeText && styles.wholeLine]}>
            <Text variant={variant} color={themeColors.title}>
              {isSystemGenerated
                ? t(toTranslationKey(name))
                : `${t('REMINDER_TITLE')} "${t(toTranslationKey(name))}"`}
            </Text>
            {isSystemGenerated === 1 && (
              <Chip
                picture={<EarTag animal={animals.length === 1 && first ? first : {}} size={16} />}
                text={
                  animals.length === 1 && first ? shortenTag(first.visualId) : `+ ${animals.length}`
                }
              />
            )}
          </View>
          <Text variant="caption">{formatRelativeTime(created_at, Math.max(created_at, now))}</Text>
        </View>
        <Text>
          {isSystemGenerated
            ? t(toTranslationKey(`NOTIFICATION_DESCRIPTION_${name.toUpperCase()}`))
            : t('REMINDER_ NOTIFICATION_DESCRIPTION').replace('$', () => name)}
        </Text>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: spacing.s,
    paddingVertical: spacing.m,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.line,
  },
  watermark: { position: 'absolute', top: spacing.m, right: 0 },
  dot: {
    width: 8,
    height: 8,
    marginTop: 7,
    marginLeft: -spacing.m,
    borderRadius: cornerRadius.full,
  },
  unread: { backgroundColor: themeColors.action },
  texts: { flex: 1, gap: spacing.xs },
  // The time since the notification arrived stays on one line. With large text, it moves below the
  // title.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: spacing.s },
  title: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 160,
    // On phones, the line wraps only because of this minimum. They ignore `flexBasis` here.
    minWidth: 160,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.s,
  },
  wholeLine: { minWidth: '100%' },
});
