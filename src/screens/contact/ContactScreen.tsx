import { useEffect } from 'react';
import { useWatch } from 'react-hook-form';
import { FormButtons } from '@/components/FormButtons';
import {
  type FieldDefinition,
  FormFields,
  useFormFields,
  useLateDefaultValue,
} from '@/components/fields/FormFields';
import type { ListItemKey } from '@/components/fields/listItemIdsAndNames';
import { SelectField } from '@/components/fields/SelectField';
import { required } from '@/components/fields/validators';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { PicturesField } from '@/components/pictures/PicturesField';
import { toUploadFiles, useFormPictures } from '@/components/pictures/useFormPictures';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { themeColors } from '@/components/theme';
import { EVENTS_WITH_WHOLE_RECORD } from '@/constants/analyticsEvents';
import {
  DELETE_ACCOUNT_ID,
  FEEDBACK_REASON_ID,
  getContactReasons,
  sendFeedback,
} from '@/core/support/feedback';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useOnline } from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDates';
import { openRoute, useParams } from '../navigation';

/**
 * The reasons for contacting support, each with the analytics event that the app sends when the
 * user selects it.
 */
const OFFBOARDING_REASON_ID = [
  { id: 1, name: 'Payment', eventName: 'contact_click_payment' },
  { id: 2, name: 'Feedback', eventName: 'contact_click_feedback' },
  { id: 3, name: 'Cattle Management', eventName: 'contact_click_cattlemgmt' },
  { id: 4, name: 'Activity', eventName: 'contact_click_activity' },
  { id: 5, name: 'Other', eventName: 'contact_click_other' },
  { id: 6, name: 'Delete Account', eventName: 'contact_click_delete' },
] as const;

/**
 * Start of the description of the event that a user has contacted support. The app appends the
 * reason that the user has chosen.
 */
const OFFBOARDING_REASON_CONTACT_DESCRIPTION = 'A user contacted us for the specific need called ';

const CLOSE_DELAY_MS = 2000;

interface Values {
  REASON: ListItemKey;
  NOTES: string;
}

const logChosenReason = (reason: ListItemKey) => {
  const event = OFFBOARDING_REASON_ID.find(({ id }) => id === reason);
  if (!event) return;
  const eventDescription = OFFBOARDING_REASON_CONTACT_DESCRIPTION + event.name;
  getOffBoarding({ eventName: event.eventName, eventDescription });
};

/**
 * Form for a message to support, with pictures. With the parameter `isDelete`, it requests the
 * deletion of the account instead.
 */
export function ContactScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const online = useOnline();
  const { isDelete = false } = useParams('ContactUs');
  const allReasons = useAppSelector(({ enums }) => enums.contactReason);
  const reasons = allReasons.filter(({ isHidden }) => !isHidden);
  const pictures = useFormPictures();
  const { attempt, busy, finish, finished, toast } = useActionRunner();
  const form = useFormFields<Values>({ defaultValues: { REASON: '', NOTES: '' } });
  useLateDefaultValue(
    form,
    'REASON',
    reasons.find(({ sv_id }) => sv_id === FEEDBACK_REASON_ID)?.sv_id,
  );
  const hasNotes = useWatch({ control: form.control, compute: ({ NOTES }) => Boolean(NOTES) });
  const guard = useUnsavedChangesGuard({ unsaved: hasNotes && !finished });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new connection repeats the request.
  useEffect(() => {
    dispatch(getContactReasons()).catch(console.log);
  }, [dispatch, online]);

  const fields: FieldDefinition<Values>[] = [
    {
      name: 'REASON',
      label: 'REASON',
      placeholder: 'REASON_PLACE_HOLDER',
      checks: [required],
      shown: () => !isDelete,
      draw: ({ value, onChange, ...field }) => (
        <SelectField
          {...field}
          options={reasons}
          hideSearch
          value={value as ListItemKey}
          onChange={(reason) => {
            onChange(reason);
            logChosenReason(reason);
          }}
        />
      ),
    },
    {
      name: 'NOTES',
      label: 'NOTES',
      placeholder: 'NOTES_PLACEHOLDER',
      control: 'notes',
      capitalize: false,
      checks: [required],
    },
  ];

  const send = form.submit(async ({ NOTES, REASON }) => {
    const reason = isDelete ? DELETE_ACCOUNT_ID : Number(REASON);
    const feedback = { notes: NOTES, reason, pictures: toUploadFiles(pictures.pictures) };
    if (!(await attempt('contact: send', () => dispatch(sendFeedback(feedback))))) return;
    getOffBoarding({
      eventName: EVENTS_WITH_WHOLE_RECORD.contact_request,
      eventDescription: {
        contact_request_reason: allReasons.find(({ sv_id }) => sv_id === reason)?.name,
        contact_request_date: getLocalDateTime(new Date()),
      },
    });
    const message = t(isDelete ? 'DELETE_FORM_SUCCESSFUL' : 'FEEDBACK_FORM_SUCCESSFUL');
    finish(message, CLOSE_DELAY_MS, () => openRoute('Dashboard'));
  });

  return (
    <Screen
      header={
        <Header title={t(isDelete ? 'DELETE_ACCOUNT' : 'CONTACT_US')} onBack={guard.goBack} />
      }
      footer={
        <FormButtons
          saveLabel={t('SEND')}
          onSave={send}
          onCancel={guard.cancel}
          loading={busy || pictures.adding}
          saved={finished}
          offline={!online}
        />
      }
      toast={toast}
      scrollRef={form.scrollRef}
      saving={busy || finished}
    >
      <FormFields form={form} fields={fields} />
      {isDelete ? (
        <Text color={themeColors.errorText} style={{ textAlign: 'center' }}>
          {t('DELETE_ACCOUNT_DESCRIPTION')}
        </Text>
      ) : (
        <PicturesField pictures={pictures} />
      )}
      {guard.confirmSheet}
    </Screen>
  );
}
