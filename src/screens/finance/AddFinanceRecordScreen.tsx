import { useNavigation } from '@react-navigation/native';
import { FormButtons } from '@/components/FormButtons';
import { FormFields } from '@/components/fields/FormFields';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { Screen } from '@/components/Screen';
import { addNewFinance } from '@/core/finance/financeRecords';
import { useTranslate } from '@/localization/i18n';
import { financeLogEvents } from '@/services/analytics/sendFeatureUsageEvents';
import { useOnline, usePreference } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';
import { pushWithoutPull } from '@/sync/sync';
import { useFinanceForm } from './useFinanceForm';

const CLOSE_DELAY_MS = 2000;

/** Form for adding an income or expense. Also works without an internet connection. */
export function AddFinanceRecordScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const currency = usePreference('CurrencyUnit');
  const online = useOnline();
  const { form, fields, toFinanceRecord } = useFinanceForm();
  const { attempt, busy, finish, finished, toast } = useActionRunner();
  const guard = useUnsavedChangesGuard({ unsaved: useFormChanged(form) && !finished });

  const save = form.submit(async (values) => {
    const done = await attempt('finance: add', async () => {
      const record = toFinanceRecord(values);
      await dispatch(addNewFinance(record));
      financeLogEvents({
        type: record.financeType,
        category: record.financeDetails,
        amount: record.amount,
        currency,
        date: String(record.recordDate),
      });
    });
    if (!done) return;
    finish(t('FINANCE_SUCCESSFUL'), CLOSE_DELAY_MS, navigation.goBack);
    // Sends the new income or expense to the server at once. If that fails, the next sync sends it.
    if (online) void pushWithoutPull(dispatch, false).catch(console.log);
  });

  return (
    <Screen
      header={<Header title={t('ADD_FINANCE_RECORD')} onBack={guard.goBack} />}
      footer={<FormButtons onCancel={guard.cancel} onSave={save} loading={busy} saved={finished} />}
      toast={toast}
      scrollRef={form.scrollRef}
      saving={busy || finished}
    >
      <FormFields form={form} fields={fields} />
      {guard.confirmSheet}
    </Screen>
  );
}
