import { isSameDay } from 'date-fns/isSameDay';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, themeColors } from '@/components/theme';
import { useTextScale } from '@/components/userTextSize';
import { formatDate, getOnlyShortMonth } from '@/utils/formatDates';

/** Diameter of the circle around today's number, in points. */
const CIRCLE_SIZE = 24;
/** Diameter of the circle for large text. A larger circle would cover the days beside it. */
const MAX_CIRCLE_SIZE = 40;

interface Props {
  day: Date;
  /** True if the weekday is shown above the number of the day. */
  weekday?: boolean;
  /** True if the day belongs to the previous or next month. Its number is then grey. */
  faint?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Number of a day in the calendar. Today's number is in a filled circle. */
export function DayNumber({ day, weekday = false, faint = false, onPress, style }: Props) {
  const circleSize = Math.min(MAX_CIRCLE_SIZE, CIRCLE_SIZE * Math.max(1, useTextScale()));
  const today = isSameDay(day, useCurrentTime());
  // Without this space, screen readers would read the weekday and the date as one word.
  const weekdayName = weekday ? `${getOnlyShortMonth(day)} ` : '';
  return (
    <Touchable
      disabled={!onPress}
      onPress={onPress}
      aria-label={weekdayName + formatDate(day).replace(/^0/, '')}
      aria-current={today ? 'date' : undefined}
      style={[styles.place, style]}
    >
      {weekday && (
        <Text fixed variant="label" color={today ? themeColors.title : undefined} numberOfLines={1}>
          {weekdayName}
        </Text>
      )}
      <View
        style={[styles.circle, { width: circleSize, height: circleSize }, today && styles.today]}
      >
        <Text
          variant={today ? 'item' : 'body'}
          color={today ? themeColors.onAction : faint ? themeColors.quiet : themeColors.title}
        >
          {day.getDate()}
        </Text>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', justifyContent: 'center' },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: cornerRadius.full,
  },
  today: { backgroundColor: themeColors.action },
});
