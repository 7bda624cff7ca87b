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
  /** What the activity is about, where that isn't the chosen animals. */
  subject?: ReactNode;
  /** Something beside the form would be lost, too. */
  unsaved?: boolean;
  /** Somebody leaves without recording what they have entered. */
  onDiscard?: () => void;
  /** "Cancel" is pressed, whatever comes of it. */
  onCancel?: () => void;
  /** Has to be answered with "Yes" before the activity is recorded. */
  confirmation?: { title: string; message: string };
  children?: ReactNode;
}

interface Props<Values extends FieldValues> extends FrameProps {
  title: string;
  form: Form<Values>;
  /** Records the activity, and fails while nothing is stored. */
  record: (values: Values) => Promise<unknown>;
}

/** Where somebody returns who records nothing. The chosen animals stay chosen. */
function useWayBack() {
  const dispatch = useAppDispatch();
  const { isDashboardAlert, notificationId, fromChooseActivity } = useActivityParams();
  if (isDashboardAlert) return () => openRoute('Dashboard');
  if (notificationId || !fromChooseActivity) return undefined;
  return () => {
    dispatch({ type: 'ASSERT_FILTERS', payload: { STATUS: [1] } });
    openRoute('Activities', { bottomNavigation: true });
  };
}

const Perform = createContext<() => unknown>(() => undefined);

/** For what stands in the form: records the activity, as its main button does. */
export const useSubmitActivity = () => useContext(Perform);

/** The frame of every screen that records an activity: its animals, its form, and the two ways out. */
export function ActivityFrame<Values extends FieldValues>({
  title,
  form,
  record,
  subject: about,
  unsaved = false,
  onDiscard: onLost,
  onCancel,
  confirmation: doubt,
  children,
}: Props<Values>) {
  const t = useTranslate();
  const { selectedAnimals = [] } = useActivityParams();
  const after = useScreenTimeout();
  const { attempt, busy, toast } = useAttempt();
  const changed = useFormChanged(form);
  // Something else may keep the screen open, such as an unsaved form below it.
  const [recorded, setRecorded] = useState(false);
  const guard = useLeaveGuard({
    unsaved: !recorded && (unsaved || changed),
    always: !recorded,
    leave: useWayBack(),
    onLost,
  });
  const [doubted, setDoubted] = useState<Values>();
  const go = async (values: Values) => {
    if (!recorded && !(await attempt(`${title}: record`, () => record(values)))) return;
    setRecorded(true);
    guard.release();
    // Whoever has gone elsewhere meanwhile stays there.
    after(0, () => openRoute('Dashboard'));
  };
  const perform = form.submit((values) => (doubt ? setDoubted(() => values) : go(values)));
  return (
    <Screen
      header={<Header title={title} onBack={guard.goBack} />}
      footer={
        <FormButtons
          saveLabel={t('PERFORM_ACTIVITY')}
          onSave={perform}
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
      {about ?? <EarTagStrip animals={selectedAnimals} />}
      <Perform value={perform}>{children}</Perform>
      <ConfirmSheet
        open={doubt !== undefined && doubted !== undefined}
        onClose={() => setDoubted(undefined)}
        warningIcon
        title={doubt?.title ?? ''}
        message={doubt?.message}
        confirmLabel={t('YES')}
        cancelLabel={t('NO')}
        onConfirm={() => doubted && go(doubted)}
      />
      {guard.confirmSheet}
    </Screen>
  );
}
