import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { endOfDay } from 'date-fns/endOfDay';
import { isSameDay } from 'date-fns/isSameDay';
import { isSameMonth } from 'date-fns/isSameMonth';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import { startOfWeek } from 'date-fns/startOfWeek';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors } from '@/constants/colors';
import { useTranslate } from '@/localization/i18n';
import { formatDate_DD_MMMM_YYYY, formatDate_MMM_YY, getOnlyShortMonth } from '@/utils/dates';
import { IconButton } from '../IconButton';
import { Tap } from '../Tap';
import { Text } from '../Text';
import { radius, size, space, tone } from '../theme';

interface Props {
  /** First and last chosen day; the same for a single one. */
  from?: Date;
  to?: Date;
  earliest?: Date;
  latest?: Date;
  onPress: (day: Date) => void;
}

const steps = [
  { icon: 'farLeft', label: 'PREVIOUS_YEAR', months: -12 },
  { icon: 'left', label: 'PREVIOUS_MONTH', months: -1 },
  { icon: 'right', label: 'NEXT_MONTH', months: 1 },
  { icon: 'farRight', label: 'NEXT_YEAR', months: 12 },
] as const;

/** One month at a time, weeks from Monday. */
export function Calendar({ from, to = from, earliest, latest, onPress }: Props) {
  const t = useTranslate();
  const [month, setMonth] = useState(() => startOfMonth(to ?? new Date()));
  const firstDay = startOfWeek(month, { weekStartsOn: 1 });
  const lastDay = latest && endOfDay(latest);
  const days = Array.from({ length: 42 }, (_, index) => addDays(firstDay, index));
  const weeks = [0, 7, 14, 21, 28, 35].map((start) => days.slice(start, start + 7));

  const step = ({ icon, label, months }: (typeof steps)[number]) => {
    const target = addMonths(month, months);
    const outside = Boolean(
      (lastDay && target > lastDay) || (earliest && addMonths(target, 1) <= earliest),
    );
    return (
      <IconButton
        key={icon}
        icon={icon}
        label={t(label)}
        disabled={outside}
        onPress={() => setMonth(target)}
      />
    );
  };

  return (
    <View role="radiogroup" aria-label={t('PICK_DATE')}>
      <View style={styles.head}>
        {steps.slice(0, 2).map(step)}
        <Text variant="item" role="heading" aria-live="polite" style={styles.month}>
          {formatDate_MMM_YY(month)}
        </Text>
        {steps.slice(2).map(step)}
      </View>
      <View style={styles.week} aria-hidden>
        {days.slice(0, 7).map((day) => (
          <Text key={day.getDay()} variant="label" style={styles.weekday}>
            {getOnlyShortMonth(day)}
          </Text>
        ))}
      </View>
      {weeks.map((week) => (
        <View key={week[0]?.getTime()} style={styles.week}>
          {week.map((day) => (
            <Day
              key={day.getTime()}
              day={day}
              hidden={!isSameMonth(day, month)}
              disabled={Boolean(
                (lastDay && day > lastDay) || (earliest && endOfDay(day) < earliest),
              )}
              first={Boolean(from && isSameDay(day, from))}
              last={Boolean(to && isSameDay(day, to))}
              between={Boolean(from && to && day > startOfDay(from) && day < startOfDay(to))}
              onPress={onPress}
            />
          ))}
        </View>
      ))}
    </View>
  );
}

interface DayProps {
  day: Date;
  hidden: boolean;
  disabled: boolean;
  first: boolean;
  last: boolean;
  between: boolean;
  onPress: (day: Date) => void;
}

function Day({ day, hidden, disabled, first, last, between, onPress }: DayProps) {
  // Every month takes six weeks of room, so that nothing moves under the finger.
  if (hidden) return <View style={styles.cell} />;
  const today = isSameDay(day, new Date());
  const edge = first || last;
  const color = disabled ? tone.disabled : edge ? tone.onAction : today ? tone.link : tone.title;
  return (
    <View style={styles.cell}>
      {(between || first !== last) && (
        <View style={[styles.band, first && styles.begins, last && styles.ends]} />
      )}
      <Tap
        role="radio"
        aria-label={formatDate_DD_MMMM_YYYY(day)}
        aria-checked={edge}
        disabled={disabled}
        onPress={() => onPress(day)}
        style={[styles.day, today && styles.today, edge && styles.edge]}
      >
        <Text variant="input" color={color}>
          {day.getDate()}
        </Text>
      </Tap>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', marginBottom: space.s },
  month: { flex: 1, textAlign: 'center' },
  week: { flexDirection: 'row' },
  weekday: { flex: 1, textAlign: 'center', paddingVertical: space.xs },
  cell: { flex: 1, alignItems: 'center', minHeight: size.touch, marginVertical: 1 },
  band: { ...StyleSheet.absoluteFill, backgroundColor: colors.lightBlue },
  begins: { left: '50%' },
  ends: { right: '50%' },
  day: {
    width: size.touch,
    maxWidth: '100%',
    height: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  today: { backgroundColor: colors.typefacePrimaryLight },
  edge: { backgroundColor: tone.title },
});
