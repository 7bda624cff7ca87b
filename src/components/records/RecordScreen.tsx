import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import type { FieldValues } from 'react-hook-form';
import { useTranslate } from '@/localization/i18n';
import { useOnline } from '@/store/ranchDataHooks';
import { FormButtons } from '../FormButtons';
import { type FieldDefinition, FormFields, type FormFieldsState } from '../fields/FormFields';
import { useFormChanged } from '../fields/useFormChanged';
import { Header } from '../Header';
import { useActionRunner } from '../hooks/useActionRunner';
import { useUnsavedChangesGuard } from '../hooks/useUnsavedChangesGuard';
import { IconButton } from '../IconButton';
import { Screen } from '../Screen';
import { ConfirmSheet } from '../sheets/ConfirmSheet';
import type { TabsProps } from '../Tabs';

/** Time for which a success message is shown before the screen closes. */
const SAVED_MS = 3000;
const REMOVED_MS = 2000;

interface RecordAction {
  /** Saves or deletes the record. Rejects with a message for the user if that fails. */
  run: () => Promise<unknown>;
  /** The message after success, such as "Group deleted successfully". */
  successText: string;
}

interface Removal extends RecordAction {
  title: string;
  message: string;
  /** Called before deleting. Returns why the record can't be deleted, or undefined if it can. */
  findObstacle?: () => Promise<string | undefined>;
  /** Shows the delete button also while the record is edited. */
  alsoWhileEditing?: boolean;
}

interface Props<Values extends FieldValues> {
  title: string;
  form: FormFieldsState<Values>;
  fields: readonly FieldDefinition<Values>[];
  /** A hint above the fields while the record is edited. */
  hint?: ReactNode;
  /** Saves the record. `run` gets the values, and the time at which the user started editing. */
  save: Omit<RecordAction, 'run'> & {
    run: (values: Values, editingSince: number) => Promise<unknown>;
  };
  remove?: Removal;
  /** Disables scrolling, for example while the user drags a map on the screen. */
  scrollLocked?: boolean;
  /** Covers the screen with a spinner while the record is loading. */
  loading?: boolean;
  /** True if `children` scroll by themselves, such as a `RecordList`. */
  list?: boolean;
  /** Tabs below the title, which are hidden while the record is edited. */
  tabs?: TabsProps;
  /**
   * The content that shows the record. If this is a function, its parameter is a callback that
   * starts editing, for buttons besides the pencil icon.
   */
  children: ReactNode | ((edit: () => void) => ReactNode);
}

/**
 * Shows a record and lets the user edit or delete it while online. See `GroupDetail.tsx` for an
 * example.
 */
export function RecordScreen<Values extends FieldValues>({
  title,
  form,
  fields,
  hint,
  save,
  remove,
  loading,
  list = false,
  scrollLocked: still,
  tabs,
  children,
}: Props<Values>) {
  const t = useTranslate();
  const navigation = useNavigation();
  const online = useOnline();
  const { attempt, busy, finish, finished, toast } = useActionRunner();
  const [editingSince, setEditingSince] = useState<number>();
  const editing = editingSince !== undefined;
  const edit = () => setEditingSince(Date.now());
  const [removing, setRemoving] = useState(false);
  const guard = useUnsavedChangesGuard({ unsaved: useFormChanged(form) && editing && !finished });

  const saveRecord = form.submit(async (values) => {
    // After a successful save, the screen stays open for a moment. The keyboard's enter key could
    // submit the form again during this time, although the Save button is disabled.
    if (finished) return;
    const done = await attempt(`${title}: save`, () =>
      save.run(values, editingSince ?? Date.now()),
    );
    if (done) finish(save.successText, SAVED_MS, navigation.goBack);
  });

  const removeRecord = async (action: Removal) => {
    const done = await attempt(`${title}: delete`, async () => {
      const obstacle = await action.findObstacle?.();
      if (obstacle) throw new Error(obstacle);
      await action.run();
    });
    if (done) finish(action.successText, REMOVED_MS, navigation.goBack);
  };

  const stopEditing = () => {
    form.reset();
    setEditingSince(undefined);
  };

  return (
    <Screen
      header={
        <Header
          title={title}
          bottomLine={editing || !tabs}
          onBack={guard.goBack}
          right={
            !finished && [
              remove && (!editing || remove.alsoWhileEditing) && (
                <IconButton
                  key="delete"
                  icon="delete"
                  label={remove.title}
                  disabled={!online || busy}
                  onPress={() => setRemoving(true)}
                />
              ),
              !editing && (
                <IconButton
                  key="edit"
                  icon="edit"
                  label={t('EDIT')}
                  disabled={!online || busy}
                  onPress={edit}
                />
              ),
            ]
          }
        />
      }
      tabs={editing ? undefined : tabs}
      footer={
        editing && (
          <FormButtons
            saveLabel={t('UPDATE')}
            onSave={saveRecord}
            onCancel={stopEditing}
            loading={busy}
            saved={finished}
            offline={!online}
          />
        )
      }
      toast={toast}
      scrollRef={form.scrollRef}
      saving={editing && (busy || finished)}
      scrollLocked={still}
      loading={loading}
      tinted={!editing}
      scroll={editing || !list}
    >
      {editing ? (
        <>
          {hint}
          <FormFields form={form} fields={fields} onSubmit={saveRecord} />
        </>
      ) : typeof children === 'function' ? (
        children(edit)
      ) : (
        children
      )}
      {guard.confirmSheet}
      {remove && (
        <ConfirmSheet
          open={removing}
          onClose={() => setRemoving(false)}
          warningIcon
          danger
          title={remove.title}
          message={remove.message}
          onConfirm={() => void removeRecord(remove)}
        />
      )}
    </Screen>
  );
}
