import { addMonths } from 'date-fns/addMonths';
import { isSameDay } from 'date-fns/isSameDay';
import { isValid } from 'date-fns/isValid';
import { subMonths } from 'date-fns/subMonths';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DEFAULT_MINIMUM_DATE } from '@/constants/appConstants';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import {
  type DateValue,
  formatDate,
  getCustomTime,
  getDate,
  getSplitedDateTime,
  parseDateValue,
} from '@/utils/dates';
import { stringIsEmpty } from '@/utils/texts';
import { Button } from '../Button';
import { SheetField, type SheetFieldProps } from '../fields/SheetField';
import { TextField } from '../fields/TextField';
import { BottomSheet } from '../sheets/BottomSheet';
import { space } from '../theme';
import { Calendar } from './Calendar';

interface Props extends SheetFieldProps {
  value: DateValue;
  onChange: (date: Date) => void;
}

const dateOf = (value: DateValue) => {
  const date = parseDateValue(value);
  return isValid(date) ? date : undefined;
};

interface DateFieldProps extends Props {
  /** Days after today can be chosen too. */
  allowFuture?: boolean;
}

/** One day, kept at noon. `<DateField label={t('WEANING_DATE')} value={date} onChange={setDate} />` */
export function DateField({
  value,
  onChange,
  allowFuture: future = false,
  ...field
}: DateFieldProps) {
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
          latest={future ? undefined : today}
          onPress={pick}
        />
        {!(chosen && isSameDay(chosen, today)) && (
          <Button look="quiet" label={t('TODAY')} onPress={() => pick(today)} />
        )}
      </BottomSheet>
    </>
  );
}

const LAST = { hour: 23, minute: 59 };

/** How far from now the day may lie of something that is written down with its time. */
const MONTHS = 60;

interface DateTimeFieldProps extends Props {
  /** What is planned lies ahead: up to five years. */
  allowFuture?: boolean;
  /** How the moment is written. */
  format?: (date: DateValue) => string;
}

/** A day with its time, at most five years ago and, unless it is planned, not after today. `<DateTimeField label={t('DATE_TIME')} value={start} onChange={setStart} />` */
export function DateTimeField({
  value,
  onChange,
  allowFuture: future = false,
  format = getSplitedDateTime,
  ...field
}: DateTimeFieldProps) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const [draft, setDraft] = useState({ day: new Date(), hour: '', minute: '' });
  const [now, setNow] = useState(() => new Date());
  const earliest = subMonths(now, MONTHS);
  const latest = future ? addMonths(now, MONTHS) : now;
  const date = new Date(draft.day);
  date.setHours(Number(draft.hour), Number(draft.minute), 0, 0);
  const wrong =
    !draft.hour ||
    !draft.minute ||
    Number(draft.hour) > LAST.hour ||
    Number(draft.minute) > LAST.minute;

  const start = () => {
    const day = dateOf(value) ?? new Date();
    const [hour = '', minute = ''] = getCustomTime(day).split(':');
    setDraft({ day, hour, minute });
    setNow(new Date());
    setOpen(true);
  };
  const part = (name: 'hour' | 'minute', label: string) => (
    <TextField
      label={label}
      value={draft[name]}
      onChange={(text) => setDraft({ ...draft, [name]: text.replace(/\D/g, '') })}
      error={
        Number(draft[name]) > LAST[name] ? fillPlaceholders(t('FIELD_max'), LAST[name]) : undefined
      }
      inputMode="numeric"
      selectOnFocus
      maxLength={2}
      style={styles.part}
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
        onPress={start}
      />
      <BottomSheet
        open={open}
        onClose={() => setOpen(false)}
        title={field.label}
        footer={
          <Button
            label={t('CONFIRM')}
            disabled={wrong}
            onPress={() => {
              setOpen(false);
              onChange(date);
            }}
          />
        }
      >
        <View style={styles.time}>
          {part('hour', t('HOUR'))}
          {part('minute', t('MINUTE'))}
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
  time: { flexDirection: 'row', gap: space.m, paddingVertical: space.m },
  part: { flex: 1 },
});
