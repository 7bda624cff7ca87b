import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useLocalDataVersion } from '@/components/hooks/useLocalData';
import { RecordList } from '@/components/lists/RecordList';
import { SelectAllOrNoneBar } from '@/components/lists/SelectAllOrNoneBar';
import { usePagedList } from '@/components/lists/usePagedList';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { spacing, themeColors } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { deleteFinance, getFilter } from '@/core/finance/financeRecords';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import type { FinanceFilters } from '@/store/defaultListFilters';
import { useOnline } from '@/store/ranchDataHooks';
import type { Finance } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { FinanceRecordDetailsSheet } from './FinanceRecordDetailsSheet';
import { canDeleteFinanceRecord, FinanceRecordRow } from './FinanceRecordRow';

interface Props {
  filters: FinanceFilters;
  filtered: boolean;
}

const { view_finance_record_details, select_all_fiance_records, delete_fiance_records } =
  OFFBOARDING_EVENT_INFO;

/** Lists the income and expenses that match the filters, latest first. */
export function FinanceHistory({ filters, filtered }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const online = useOnline();
  const {
    items,
    loadMore: more,
    ...read
  } = usePagedList((page) => getFilter(filters, page), filters, useLocalDataVersion());
  const [selected, setSelected] = useState<ReadonlyMap<string, Finance>>(new Map());
  /**
   * The income or expense that the bottom sheet shows. Stays set while the sheet closes, so that
   * its content does not disappear during the animation.
   */
  const [sheetRecord, setSheetRecord] = useState<Finance>();
  const [open, setOpen] = useState(false);
  const [deleting, setDeleting] = useState(false);
  const { attempt, busy, say, toast } = useActionRunner();

  const toggle = (record: Finance) =>
    setSelected((before) => {
      const after = new Map(before);
      if (!after.delete(record.id)) after.set(record.id, record);
      return after;
    });
  const clearSelection = () => setSelected(new Map());
  const selectAll = async () => {
    const all = (await getFilter(filters)).filter(canDeleteFinanceRecord);
    // "Select All" first reads all records from the database. If the user selects or deselects a
    // record while they are being read, "Select All" has no effect.
    setSelected((now) =>
      now === selected ? new Map(all.map((record) => [record.id, record])) : now,
    );
  };

  const remove = async () => {
    const records = [...selected.values()];
    if (!(await attempt('finance: delete', () => dispatch(deleteFinance(records))))) return;
    getOffBoarding(delete_fiance_records);
    clearSelection();
    read.retry();
    say(t('FINANCE_DELETED_SUCCESSFUL'));
  };

  return (
    <>
      <RecordList
        items={items}
        isChosen={({ id }) => selected.has(id)}
        row={(record, isChosen) => (
          <FinanceRecordRow
            record={record}
            chosen={isChosen}
            onChoose={() => toggle(record)}
            onOpen={() => {
              getOffBoarding(view_finance_record_details);
              setSheetRecord(record);
              setOpen(true);
            }}
          />
        )}
        loadedKey={read.loadedKey}
        loading={read.loading}
        error={read.error}
        onRetry={read.retry}
        onEndReached={more}
        empty={{
          illustration: 'finance',
          message: t('NO_FINANCE_FOUND'),
          description: t(filtered ? 'NO_RESULT_FOUND_DESCRIPTION' : 'EMPTY_FINANCE_DESCRIPTION'),
        }}
      />
      {toast && <View style={styles.toast}>{toast}</View>}
      {selected.size > 0 && (
        <View style={styles.bar}>
          <SelectAllOrNoneBar
            of="RECORD"
            count={selected.size}
            onSelectNone={clearSelection}
            onSelectAll={() => {
              getOffBoarding(select_all_fiance_records);
              return selectAll();
            }}
          />
          <View style={styles.button}>
            <Button
              look="danger"
              icon="delete"
              label={t('DELETE')}
              loading={busy}
              disabled={!online}
              onPress={() => setDeleting(true)}
            />
          </View>
        </View>
      )}
      {sheetRecord && (
        <FinanceRecordDetailsSheet
          record={sheetRecord}
          open={open}
          onClose={() => setOpen(false)}
        />
      )}
      <ConfirmSheet
        open={deleting}
        onClose={() => setDeleting(false)}
        warningIcon
        danger
        title={t('DELETE_FINANCE')}
        message={t('DELETE_FINANCE_MESSAGE')}
        onConfirm={() => void remove()}
      />
    </>
  );
}

const styles = StyleSheet.create({
  toast: { paddingHorizontal: spacing.edge, paddingVertical: spacing.m },
  bar: { paddingVertical: spacing.s, borderTopWidth: 1, borderTopColor: themeColors.line },
  button: { paddingHorizontal: spacing.edge },
});
