import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import type { FieldValues } from 'react-hook-form';
import { useTranslate } from '@/localization/i18n';
import { useOnline } from '@/store/hooks';
import { FormButtons } from '../FormButtons';
import { type Field, Fields, type FieldsForm } from '../fields/Fields';
import { useFormChanged } from '../fields/useFormChanged';
import { Header } from '../Header';
import { useAttempt } from '../hooks/useAttempt';
import { useLeaveGuard } from '../hooks/useLeaveGuard';
import { IconButton } from '../IconButton';
import { Screen } from '../Screen';
import { ConfirmSheet } from '../sheets/ConfirmSheet';

/** How long a farewell can be read before the screen closes by itself. */
const SAVED_MS = 3000;
const REMOVED_MS = 2000;

interface Deed {
  /** Fails in words while nothing is done. */
  run: () => Promise<unknown>;
  /** Said once it is true: "Group deleted successfully" */
  successText: string;
}

interface Removal extends Deed {
  title: string;
  message: string;
  /** Why it can't be deleted, asked when somebody wants to; nothing when it can. */
  findObstacle?: () => Promise<string | undefined>;
  /** Offered beside the fields, too. */
  alsoWhileEditing?: boolean;
}

interface Props<Values extends FieldValues> {
  title: string;
  form: FieldsForm<Values>;
  fields: readonly Field<Values>[];
  /** Said above the fields while they are edited. */
  hint?: ReactNode;
  /** `run` also gets the time at which editing began. */
  save: Omit<Deed, 'run'> & { run: (values: Values, since: number) => Promise<unknown> };
  remove?: Removal;
  /** Keeps the page where it is, such as while a finger moves a map on it. */
  scrollLocked?: boolean;
  /** Covers the screen while the record is on its way. */
  loading?: boolean;
  /** The record scrolls by itself: a `RecordList` of what belongs to it. */
  list?: boolean;
  /** Stand below the title while the record is read. */
  tabs?: ReactNode;
  /** The record, as it is read; it may lead into editing by more than the pencil. */
  children: ReactNode | ((edit: () => void) => ReactNode);
}

/** One record: read, edited behind the pencil, deleted. Both need the back end. `GroupDetail.tsx` is one to copy. */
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
  const { attempt, busy, finish, finished, toast } = useAttempt();
  const [since, setSince] = useState<number>();
  const editing = since !== undefined;
  const edit = () => setSince(Date.now());
  const [removing, setRemoving] = useState(false);
  const guard = useLeaveGuard({ unsaved: useFormChanged(form) && editing && !finished });

  const update = form.submit(async (values) => {
    // The keyboard's last key asks again, whatever the button shows.
    if (finished) return;
    const done = await attempt(`${title}: save`, () => save.run(values, since ?? Date.now()));
    if (done) finish(save.successText, SAVED_MS, navigation.goBack);
  });

  const confirmed = async (removal: Removal) => {
    const done = await attempt(`${title}: delete`, async () => {
      const refusal = await removal.findObstacle?.();
      if (refusal) throw new Error(refusal);
      await removal.run();
    });
    if (done) finish(removal.successText, REMOVED_MS, navigation.goBack);
  };

  const stopEditing = () => {
    form.reset();
    setSince(undefined);
  };

  return (
    <Screen
      header={
        <>
          <Header
            title={title}
            bottomLine={editing || !tabs}
            onBack={guard.goBack}
            right={
              !finished && (
                <>
                  {remove && (!editing || remove.alsoWhileEditing) && (
                    <IconButton
                      icon="delete"
                      label={remove.title}
                      disabled={!online || busy}
                      onPress={() => setRemoving(true)}
                    />
                  )}
                  {!editing && (
                    <IconButton
                      icon="edit"
                      label={t('EDIT')}
                      disabled={!online || busy}
                      onPress={edit}
                    />
                  )}
                </>
              )
            }
          />
          {!editing && tabs}
        </>
      }
      footer={
        editing && (
          <FormButtons
            saveLabel={t('UPDATE')}
            onSave={update}
            onCancel={stopEditing}
            loading={busy}
            saved={finished}
            offline={!online}
          />
        )
      }
      toast={toast}
      scrollRef={form.scrollRef}
      scrollLocked={still}
      loading={loading}
      tinted={!editing}
      scroll={editing || !list}
    >
      {editing ? (
        <>
          {hint}
          <Fields form={form} fields={fields} onSubmit={update} />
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
          onConfirm={() => void confirmed(remove)}
        />
      )}
    </Screen>
  );
}
