import { useState } from 'react';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { formatFilterDayInEnglish, parseDate } from '@/utils/filterDays';
import { formatDate } from '@/utils/formatDates';
import { Button, ButtonRow } from '../Button';
import { SheetField, type SheetFieldProps } from '../fields/SheetField';
import { BottomSheet } from '../sheets/BottomSheet';
import { Calendar } from './Calendar';

/** The first and last day of a range, in the text format of `formatFilterDayInEnglish`. */
type DateRange = readonly [string, string];

interface Props extends SheetFieldProps {
  value: DateRange | null | undefined;
  onChange: (range: DateRange | null) => void;
}

/**
 * A field in which users select a range of days up to today. They can tap the first and last day in
 * any order.
 * `<DateRangeField label={t('WEANING_DATE')} value={range} onChange={setRange} />`
 */
export function DateRangeField({ value, onChange, ...field }: Props) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const [{ from, to }, setRange] = useState<{ from?: Date; to?: Date }>({});
  const openSheet = () => {
    setRange(value ? { from: parseDate(value[0]), to: parseDate(value[1]) } : {});
    setOpen(true);
  };
  const press = (day: Date) => {
    if (!from || to) setRange({ from: day });
    else setRange(day < from ? { from: day, to: from } : { from, to: day });
  };
  const choose = (range: DateRange | null) => {
    setOpen(false);
    onChange(range);
  };
  return (
    <>
      <SheetField
        {...field}
        placeholder={field.placeholder ?? t('PICK_DATE')}
        text={value?.map((day) => formatDate(parseDate(day))).join(' - ')}
        icon="calendar"
        open={open}
        onPress={openSheet}
      />
      <BottomSheet
        open={open}
        onClose={() => setOpen(false)}
        title={t('SELECT_DATE_RANGE')}
        testID="custom_calender_modal"
        footer={
          <ButtonRow>
            <Button look="secondary" label={t('CLEAR')} onPress={() => choose(null)} />
            <Button
              label={t('CONTINUE')}
              disabled={!to}
              onPress={() => {
                if (!from || !to) return;
                getOffBoarding(OFFBOARDING_EVENT_INFO.status_custom);
                choose([formatFilterDayInEnglish(from), formatFilterDayInEnglish(to)]);
              }}
            />
          </ButtonRow>
        }
      >
        <Calendar
          from={from}
          to={to ?? from}
          latest={new Date()}
          weekStartsOn={1}
          onPress={press}
        />
      </BottomSheet>
    </>
  );
}
