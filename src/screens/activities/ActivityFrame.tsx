import { createContext, type ReactNode, type Ref, useContext, useState } from 'react';
import type { FieldValues, UseFormSubscribe } from 'react-hook-form';
import type { ScrollViewInstance } from 'react-native';
import { EarTagStrip } from '@/components/animals/EarTagStrip';
import { FormButtons } from '@/components/FormButtons';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { Header } from '@/components/Header';
import { useAttempt } from '@/components/hooks/useAttempt';
import { useLeaveGuard } from '@/components/hooks/useLeaveGuard';
import { useScreenTimeout } from '@/components/hooks/useScreenTimeout';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { openRoute, useActivityParams } from '../navigation';

interface Form<Values extends FieldValues> {
  scrollRef: Ref<ScrollViewInstance>;
  subscribe: UseFormSubscribe<Values>;
  submit: (save: (values: Values) => unknown) => () => Promise<unknown>;
}

export interface FrameProps {
  /** Content above the form; replaces the ear tags of the selected animals. */
  subject?: ReactNode;
  /** True if leaving would discard data that is not part of the form. */
  unsaved?: boolean;
  /** Called when the user leaves without saving. */
  onDiscard?: () => void;
  /** Called when "Cancel" is pressed, even if the user then stays on the screen. */
  onCancel?: () => void;
  /** A question that the user must answer with "Yes" before the activity is recorded. */
  confirmation?: { title: string; message: string };
  children?: ReactNode;
}

interface Props<Values extends FieldValues> extends FrameProps {
  title: string;
  form: Form<Values>;
  /** Records the activity. Rejects if nothing was stored. */
  record: (values: Values) => Promise<unknown>;
}

/**
 * Returns a function that leaves the screen without saving, or `undefined` for going back one
 * screen. The animals stay selected.
 */
function useLeaveAction() {
  const dispatch = useAppDispatch();
  const { isDashboardAlert, notificationId, fromChooseActivity } = useActivityParams();
  if (isDashboardAlert) return () => openRoute('Dashboard');
  if (notificationId || !fromChooseActivity) return undefined;
  return () => {
    dispatch({ type: 'ASSERT_FILTERS', payload: { STATUS: [1] } });
    openRoute('Activities', { bottomNavigation: true });
  };
}

const SubmitContext = createContext<() => unknown>(() => undefined);

/** For components inside an activity form: returns the function that submits the form. */
export const useSubmitActivity = () => useContext(SubmitContext);

/** Frame of all screens that record an activity: header, selected animals, form and buttons. */
export function ActivityFrame<Values extends FieldValues>({
  title,
  form,
  record,
  subject,
  unsaved = false,
  onDiscard,
  onCancel,
  confirmation,
  children,
}: Props<Values>) {
  const t = useTranslate();
  const { selectedAnimals = [] } = useActivityParams();
  const after = useScreenTimeout();
  const { attempt, busy, toast } = useAttempt();
  const changed = useFormChanged(form);
  // Prevents a second recording if the screen stays open, for example because of an unsaved form
  // below it.
  const [recorded, setRecorded] = useState(false);
  const guard = useLeaveGuard({
    unsaved: !recorded && (unsaved || changed),
    always: !recorded,
    leave: useLeaveAction(),
    onLost: onDiscard,
  });
  const [unconfirmedValues, setUnconfirmedValues] = useState<Values>();
  const save = async (values: Values) => {
    if (!recorded && !(await attempt(`${title}: record`, () => record(values)))) return;
    setRecorded(true);
    guard.release();
    // Opens the dashboard. If the user is on another screen by now, `useDelay` waits until they
    // come back.
    after(0, () => openRoute('Dashboard'));
  };
  const submit = form.submit((values) =>
    confirmation ? setUnconfirmedValues(() => values) : save(values),
  );
  return (
    <Screen
      header={<Header title={title} onBack={guard.goBack} />}
      footer={
        <FormButtons
          saveLabel={t('PERFORM_ACTIVITY')}
          onSave={submit}
          onCancel={() => {
            onCancel?.();
            guard.cancel();
          }}
          loading={busy}
        />
      }
      toast={toast}
      scrollRef={form.scrollRef}
    >
      {subject ?? <EarTagStrip animals={selectedAnimals} />}
      <SubmitContext value={submit}>{children}</SubmitContext>
      <ConfirmSheet
        open={confirmation !== undefined && unconfirmedValues !== undefined}
        onClose={() => setUnconfirmedValues(undefined)}
        warningIcon
        title={confirmation?.title ?? ''}
        message={confirmation?.message}
        confirmLabel={t('YES')}
        cancelLabel={t('NO')}
        onConfirm={() => unconfirmedValues && save(unconfirmedValues)}
      />
      {guard.confirmSheet}
    </Screen>
  );
}
