import { View } from 'react-native';
import { Button } from '@/components/Button';
import { useFormFields } from '@/components/fields/FormFields';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { Card } from '@/components/records/Card';
import { FactTable } from '@/components/records/FactTable';
import { RecordScreen } from '@/components/records/RecordScreen';
import { Text } from '@/components/Text';
import { spacing } from '@/components/theme';
import { getTranslatedRoleName, PERMISSIONS_CONSTANTS } from '@/constants/userRolesAndPermissions';
import { deleteWorker, resendWorkerInvite, updateWorker } from '@/core/workers/workerList';
import { useTranslate } from '@/localization/i18n';
import { usePermission } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';
import { useParams } from '../navigation';
import { workerNameField } from './workerFields';

interface Values {
  NAME: string;
  /**
   * The read-only fields. They need initial values, because the app would otherwise think that the
   * user has changed the form.
   */
  EMAIL: undefined;
  ROLE: undefined;
}

/** Screen with the details of a worker. Only the worker's name can be changed. */
export function WorkerDetail() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { seletedworker: worker } = useParams('WorkerDetail');
  const { sv_id, fullName, isActive } = worker;
  const role = getTranslatedRoleName(worker, t);
  const email = worker.email ?? '';
  const form = useFormFields<Values>({
    defaultValues: { NAME: fullName ?? '', EMAIL: undefined, ROLE: undefined },
  });
  const invited = !isActive;

  return (
    <RecordScreen
      title={t('WORKER_DETAIL')}
      form={form}
      fields={[
        workerNameField,
        {
          name: 'EMAIL',
          label: 'EMAIL',
          draw: ({ label }) => <ReadOnlyField label={label} text={email} />,
        },
        {
          name: 'ROLE',
          label: 'ROLE',
          draw: ({ label }) => (
            <>
              <ReadOnlyField label={label} text={role} />
              {invited && <ResendInvite userId={sv_id} />}
            </>
          ),
        },
      ]}
      hint={<Text>{t('TAB_ON_A_FIELD_TO_ENTER_NEW_VALUE')}</Text>}
      save={{
        run: ({ NAME }) => dispatch(updateWorker(sv_id, { fullName: NAME })),
        successText: t('WORKER_UPDATE_SUCCESS'),
      }}
      remove={{
        title: t('DELETE_WORKER'),
        message: t('DELETE_WORKER_MESSAGE'),
        run: () => dispatch(deleteWorker({ email, sv_id })),
        successText: t('WORKER_DELETE_SUCCESS'),
      }}
    >
      <Text>{t('EDIT_BUTTON_WORKER')}</Text>
      <Card>
        <FactTable
          facts={[
            { label: t('FULL_NAME'), value: fullName },
            { label: t('EMAIL'), value: email, long: true },
            { label: t('ROLE'), value: role },
          ]}
        />
      </Card>
      {invited && <ResendInvite userId={sv_id} />}
    </RecordScreen>
  );
}

/** Button that sends the invitation e-mail again if the worker has not signed up yet. */
function ResendInvite({ userId }: { userId: number }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { attempt, busy, say, toast } = useActionRunner();
  if (!usePermission(PERMISSIONS_CONSTANTS.RANCH_OWNER.WORKER_EMAIL)) return null;
  const resend = async () => {
    const done = await attempt('workers: resend', () => dispatch(resendWorkerInvite(userId)));
    if (done) say(t('RESEND_WORKER_SUCCESS'));
  };
  return (
    <View style={{ gap: spacing.s }}>
      <Button
        look="quiet"
        label={t('RESEND_INVITE')}
        loading={busy}
        onPress={resend}
        style={{ alignSelf: 'flex-end' }}
      />
      {toast}
    </View>
  );
}
