import { isToday } from 'date-fns/isToday';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { radius, tone } from '@/components/theme';
import { formatDate, getOnlyShortMonth } from '@/utils/dates';

interface Props {
  day: Date;
  /** Writes the weekday above the number. */
  weekday?: boolean;
  /** Belongs to the month before or after. */
  faint?: boolean;
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** The number of a day; today's stands in the only filled circle. */
export function DayNumber({ day, weekday = false, faint = false, onPress, style }: Props) {
  const today = isToday(day);
  // The blank keeps it apart from the number, also for those who hear them.
  const name = weekday ? `${getOnlyShortMonth(day)} ` : '';
  return (
    <Touchable
      disabled={!onPress}
      onPress={onPress}
      aria-label={name + formatDate(day).replace(/^0/, '')}
      aria-current={today ? 'date' : undefined}
      style={[styles.place, style]}
    >
      {weekday && (
        <Text fixed variant="label" color={today ? tone.title : undefined} numberOfLines={1}>
          {name}
        </Text>
      )}
      <View style={[styles.circle, today && styles.today]}>
        <Text
          variant={today ? 'item' : 'body'}
          color={today ? tone.onAction : faint ? tone.quiet : tone.title}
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
    minWidth: 26,
    minHeight: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  today: { backgroundColor: tone.action },
});
