import { createContext, type ReactNode, type Ref, useContext, useState } from 'react';
import type { FieldValues, UseFormSubscribe } from 'react-hook-form';
import type { ScrollViewInstance } from 'react-native';
import { EarTagsOfAnimals } from '@/components/animals/EarTagsOfAnimals';
import { FormButtons } from '@/components/FormButtons';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useScreenFocused } from '@/components/hooks/useScreenFocused';
import { useSetTimeoutWhileFocused } from '@/components/hooks/useSetTimeoutWhileFocused';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { Screen } from '@/components/Screen';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { resetHerdSelectionAndFilters } from '@/core/animals/animalSelection';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { openRoute, useActivityParams } from '../navigation';

interface Form<Values extends FieldValues> {
  scrollRef: Ref<ScrollViewInstance>;
  subscribe: UseFormSubscribe<Values>;
  submit: (save: (values: Values) => unknown) => () => Promise<unknown>;
}

export interface ActivityScreenFrameProps {
  /**
   * Content above the activity's form. Without it, the ear tags of the selected animals are shown
   * there.
   */
  subject?: ReactNode;
  /**
   * True if the user has entered data outside of the form, which would be lost by leaving the
   * screen.
   */
  unsaved?: boolean;
  /** Called when the user leaves the screen without saving the activity. */
  onDiscard?: () => void;
  /** Called when "Cancel" is pressed, even if the user then stays on the screen. */
  onCancel?: () => void;
  /** A question that the user must answer with "Yes" before the activity is recorded. */
  confirmation?: { title: string; message: string };
  children?: ReactNode;
}

interface Props<Values extends FieldValues> extends ActivityScreenFrameProps {
  title: string;
  form: Form<Values>;
  /** Stores the activity. The promise rejects if nothing was stored. */
  record: (values: Values) => Promise<unknown>;
}

/**
 * Returns a function that leaves an activity screen without saving, or `undefined` if the screen
 * should just go back one screen.
 */
function useLeaveAction() {
  const dispatch = useAppDispatch();
  const { isDashboardAlert, notificationId, fromChooseActivity } = useActivityParams();
  if (isDashboardAlert) return () => openRoute('Dashboard');
  if (notificationId || !fromChooseActivity) return undefined;
  return () => {
    dispatch(resetHerdSelectionAndFilters());
    openRoute('Activities', { bottomNavigation: true });
  };
}

const SubmitContext = createContext<() => unknown>(() => undefined);

/** Returns the function that submits the activity form that contains the calling component. */
export const useSubmitActivity = () => useContext(SubmitContext);

/** Frame of all screens that record an activity: header, selected animals, form and buttons. */
export function ActivityScreenFrame<Values extends FieldValues>({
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
  const after = useSetTimeoutWhileFocused();
  const { attempt, busy, toast } = useActionRunner();
  const changed = useFormChanged(form);
  // Prevents recording the activity a second time if its screen stays open after saving.
  const [recorded, setRecorded] = useState(false);
  const focused = useScreenFocused();
  const guard = useUnsavedChangesGuard({
    unsaved: !recorded && (unsaved || changed),
    // An untouched activity below another screen closes without a question, because the user doesn't
    // see it.
    always: focused && !recorded,
    leave: useLeaveAction(),
    onLost: onDiscard,
  });
  const [unconfirmedValues, setUnconfirmedValues] = useState<Values>();
  const save = async (values: Values) => {
    if (!recorded && !(await attempt(`${title}: record`, () => record(values)))) return;
    setRecorded(true);
    guard.release();
    // Opens the dashboard after the activity was saved. If the user opened another screen while the
    // activity was being saved, the app waits until they come back.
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
      saving={busy}
    >
      {subject ?? <EarTagsOfAnimals animals={selectedAnimals} />}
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
