import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { endOfDay } from 'date-fns/endOfDay';
import { isSameDay } from 'date-fns/isSameDay';
import { isSameMonth } from 'date-fns/isSameMonth';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { colors } from '@/constants/colors';
import { useTranslate } from '@/localization/i18n';
import type { Device } from '@/platform/device';
import { KeyPressListener, rovingTabIndex } from '@/platform/keyboardNavigation';
import { formatDate_DD_MMMM_YYYY, formatDate_MMM_YY } from '@/utils/formatDates';
import { IconButton } from '../IconButton';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';
import { MonthGrid } from './MonthGrid';

interface Props {
  /** The first selected day. `to` is the last selected day; omit it if only one day is selected. */
  from?: Date;
  to?: Date;
  earliest?: Date;
  latest?: Date;
  weekStartsOn?: Device['weekStartsOn'];
  onPress: (day: Date) => void;
}

const steps = [
  { icon: 'farLeft', label: 'PREVIOUS_YEAR', months: -12 },
  { icon: 'left', label: 'PREVIOUS_MONTH', months: -1 },
  { icon: 'right', label: 'NEXT_MONTH', months: 1 },
  { icon: 'farRight', label: 'NEXT_YEAR', months: 12 },
] as const;

/**
 * For each key that moves the focus in the calendar: returns the day that gets the focus. The
 * parameter is the day that has the focus now.
 */
const keys: Record<string, (day: Date) => Date> = {
  ArrowLeft: (day) => addDays(day, -1),
  ArrowRight: (day) => addDays(day, 1),
  ArrowUp: (day) => addDays(day, -7),
  ArrowDown: (day) => addDays(day, 7),
  PageUp: (day) => addMonths(day, -1),
  PageDown: (day) => addMonths(day, 1),
};

/**
 * A calendar that shows one month. On a keyboard, Tab focuses the calendar, and arrow keys move
 * between days.
 */
export function Calendar({ from, to = from, earliest, latest, weekStartsOn, onPress }: Props) {
  const t = useTranslate();
  const largeText = useHasLargeText();
  const [month, setMonth] = useState(() => startOfMonth(to ?? new Date()));
  /** The day to which the user has moved with the keyboard. */
  const [focusedDay, setFocusedDay] = useState<Date>();
  const firstDay = earliest && startOfDay(earliest);
  const lastDay = latest && endOfDay(latest);
  const isAllowed = (day: Date) => !(firstDay && day < firstDay) && !(lastDay && day > lastDay);

  const tabStop =
    [focusedDay, to, new Date()].find((day) => day && isSameMonth(day, month) && isAllowed(day)) ??
    (firstDay && isSameMonth(firstDay, month) ? firstDay : month);

  const press = (key: string) => {
    const day = keys[key]?.(tabStop);
    if (day && isAllowed(day)) {
      setFocusedDay(day);
      setMonth(startOfMonth(day));
    }
    return Boolean(day);
  };

  const step = ({ icon, label, months }: (typeof steps)[number]) => {
    const target = addMonths(month, months);
    const outside = Boolean(
      (lastDay && target > lastDay) || (firstDay && addMonths(target, 1) <= firstDay),
    );
    return (
      <IconButton
        key={icon}
        icon={icon}
        label={t(label)}
        disabled={outside}
        onPress={() => {
          setFocusedDay(undefined);
          setMonth(target);
        }}
      />
    );
  };

  const title = (
    <Text variant="item" role="heading" aria-live="polite" style={styles.month}>
      {formatDate_MMM_YY(month)}
    </Text>
  );

  return (
    <View role="radiogroup" aria-label={t('PICK_DATE')}>
      {largeText && title}
      <View style={styles.head}>
        {steps.slice(0, 2).map(step)}
        <View style={styles.middle}>{!largeText && title}</View>
        {steps.slice(2).map(step)}
      </View>
      <KeyPressListener onKey={press}>
        {/* There is always space for six weeks, so that nothing moves when the month changes. */}
        <MonthGrid
          month={month}
          weekStartsOn={weekStartsOn}
          weeks={6}
          day={(day, inMonth) =>
            inMonth ? (
              <Day
                day={day}
                disabled={!isAllowed(day)}
                first={Boolean(from && isSameDay(day, from))}
                last={Boolean(to && isSameDay(day, to))}
                between={Boolean(from && to && day > startOfDay(from) && day < startOfDay(to))}
                tabStop={isSameDay(day, tabStop)}
                focused={Boolean(focusedDay && isSameDay(day, focusedDay))}
                onPress={onPress}
              />
            ) : (
              <View style={styles.cell} />
            )
          }
        />
      </KeyPressListener>
    </View>
  );
}

interface DayProps {
  day: Date;
  disabled: boolean;
  first: boolean;
  last: boolean;
  between: boolean;
  tabStop: boolean;
  focused: boolean;
  onPress: (day: Date) => void;
}

function Day({ day, disabled, first, last, between, tabStop, focused, onPress }: DayProps) {
  const target = useRef<ViewInstance>(null);
  useEffect(() => {
    if (focused) target.current?.focus();
  }, [focused]);
  const today = isSameDay(day, new Date());
  const selected = first || last;
  const color = disabled
    ? themeColors.disabled
    : selected
      ? themeColors.onAction
      : today
        ? themeColors.link
        : themeColors.title;
  return (
    <View style={styles.cell}>
      {(between || first !== last) && (
        <View style={[styles.band, first && styles.rangeStart, last && styles.rangeEnd]} />
      )}
      <Touchable
        ref={target}
        role="radio"
        aria-label={formatDate_DD_MMMM_YYYY(day)}
        aria-checked={selected}
        disabled={disabled}
        tabIndex={rovingTabIndex(tabStop)}
        onPress={() => onPress(day)}
        style={[styles.day, today && styles.today, selected && styles.selected]}
      >
        <Text variant="input" color={color}>
          {day.getDate()}
        </Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', marginBottom: spacing.s },
  middle: { flex: 1 },
  month: { textAlign: 'center' },
  cell: { flex: 1, alignItems: 'center', minHeight: size.touch, marginVertical: 1 },
  band: { ...StyleSheet.absoluteFill, backgroundColor: colors.lightBlue },
  rangeStart: { left: '50%' },
  rangeEnd: { right: '50%' },
  day: {
    width: size.touch,
    maxWidth: '100%',
    height: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: cornerRadius.full,
  },
  today: { backgroundColor: colors.typefacePrimaryLight },
  selected: { backgroundColor: themeColors.title },
});
