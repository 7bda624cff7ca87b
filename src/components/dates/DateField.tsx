import { addMonths } from 'date-fns/addMonths';
import { isSameDay } from 'date-fns/isSameDay';
import { isValid } from 'date-fns/isValid';
import { subMonths } from 'date-fns/subMonths';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import { getDate } from '@/utils/dateArithmetic';
import { formatDate, getCustomTime, getSplitedDateTime } from '@/utils/formatDates';
import { type DateValue, parseDateValue } from '@/utils/parseDates';
import { stringIsEmpty } from '@/utils/texts';
import { Button } from '../Button';
import { SheetField, type SheetFieldProps } from '../fields/SheetField';
import { TextField } from '../fields/TextField';
import { BottomSheet } from '../sheets/BottomSheet';
import { spacing } from '../theme';
import { Calendar } from './Calendar';

/** Earliest day that date fields accept. */
const DEFAULT_MINIMUM_DATE = '1800-01-01T00:00:00.000Z';

interface Props extends SheetFieldProps {
  value: DateValue;
  onChange: (date: Date) => void;
}

const dateOf = (value: DateValue) => {
  const date = parseDateValue(value);
  return isValid(date) ? date : undefined;
};

interface DateFieldProps extends Props {
  /** Lets users select dates after today. */
  allowFuture?: boolean;
}

/**
 * A field in which users select a day. Its value is noon of this day.
 * `<DateField label={t('WEANING_DATE')} value={date} onChange={setDate} />`
 */
export function DateField({ value, onChange, allowFuture = false, ...field }: DateFieldProps) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const chosen = dateOf(value);
  const [today, setToday] = useState(() => new Date());
  const pick = (day: Date) => {
    setOpen(false);
    onChange(getDate(day));
  };
  return (
    <>
      <SheetField
        {...field}
        placeholder={field.placeholder ?? t('PICK_DATE')}
        text={stringIsEmpty(value) ? undefined : formatDate(value)}
        icon="calendar"
        open={open}
        onPress={() => {
          setToday(new Date());
          setOpen(true);
        }}
      />
      <BottomSheet open={open} onClose={() => setOpen(false)} title={field.label}>
        <Calendar
          from={chosen}
          earliest={new Date(DEFAULT_MINIMUM_DATE)}
          latest={allowFuture ? undefined : today}
          onPress={pick}
        />
        {!(chosen && isSameDay(chosen, today)) && (
          <Button look="quiet" label={t('TODAY')} onPress={() => pick(today)} />
        )}
      </BottomSheet>
    </>
  );
}

const MAX_TIME = { hour: 23, minute: 59 };

/** `DateTimeField` allows dates up to this number of months before or after today. */
const MAX_MONTHS = 60;

interface DateTimeFieldProps extends Props {
  /** Lets users select dates up to five years ahead, for planned events. */
  allowFuture?: boolean;
  /** Converts the selected time to the text that the field shows. */
  format?: (date: DateValue) => string;
}

/**
 * A field in which users select a day and a time, up to five years ago.
 * `<DateTimeField label={t('DATE_TIME')} value={start} onChange={setStart} />`
 */
export function DateTimeField({
  value,
  onChange,
  allowFuture = false,
  format = getSplitedDateTime,
  ...field
}: DateTimeFieldProps) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const [draft, setDraft] = useState({ day: new Date(), hour: '', minute: '' });
  const [now, setNow] = useState(() => new Date());
  const earliest = subMonths(now, MAX_MONTHS);
  const latest = allowFuture ? addMonths(now, MAX_MONTHS) : now;
  const date = new Date(draft.day);
  date.setHours(Number(draft.hour), Number(draft.minute), 0, 0);
  const invalid =
    !draft.hour ||
    !draft.minute ||
    Number(draft.hour) > MAX_TIME.hour ||
    Number(draft.minute) > MAX_TIME.minute;

  const openSheet = () => {
    const day = dateOf(value) ?? new Date();
    const [hour = '', minute = ''] = getCustomTime(day).split(':');
    setDraft({ day, hour, minute });
    setNow(new Date());
    setOpen(true);
  };
  const timeField = (name: 'hour' | 'minute', label: string) => (
    <TextField
      label={label}
      value={draft[name]}
      onChange={(text) => setDraft({ ...draft, [name]: text.replace(/\D/g, '') })}
      error={
        Number(draft[name]) > MAX_TIME[name]
          ? fillPlaceholders(t('FIELD_max'), MAX_TIME[name])
          : undefined
      }
      inputMode="numeric"
      selectOnFocus
      maxLength={2}
      style={styles.timeField}
    />
  );

  return (
    <>
      <SheetField
        {...field}
        placeholder={field.placeholder ?? t('PICK_DATE')}
        text={stringIsEmpty(value) ? undefined : format(value)}
        icon="calendar"
        open={open}
        onPress={openSheet}
      />
      <BottomSheet
        open={open}
        onClose={() => setOpen(false)}
        title={field.label}
        footer={
          <Button
            label={t('CONFIRM')}
            disabled={invalid}
            onPress={() => {
              setOpen(false);
              onChange(date);
            }}
          />
        }
      >
        <View style={styles.time}>
          {timeField('hour', t('HOUR'))}
          {timeField('minute', t('MINUTE'))}
        </View>
        <Calendar
          from={draft.day}
          earliest={earliest}
          latest={latest}
          onPress={(day) => setDraft({ ...draft, day })}
        />
      </BottomSheet>
    </>
  );
}

const styles = StyleSheet.create({
  time: { flexDirection: 'row', gap: spacing.m, paddingVertical: spacing.m },
  timeField: { flex: 1 },
});
