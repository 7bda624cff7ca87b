import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/components/Button';
import { type FieldDefinition, FormFields, useFormFields } from '@/components/fields/FormFields';
import type { ValidationError } from '@/components/fields/validators';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { PicturesField } from '@/components/pictures/PicturesField';
import { toUploadFiles, useFormPictures } from '@/components/pictures/useFormPictures';
import { Screen } from '@/components/Screen';
import { DiscardChangesSheet } from '@/components/sheets/DiscardChangesSheet';
import { Text } from '@/components/Text';
import { spacing } from '@/components/theme';
import { EVENTS_WITH_WHOLE_RECORD } from '@/constants/analyticsEvents';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import {
  DELETE_ACCOUNT_ID,
  getContactReasons,
  requestAccountDeletion,
} from '@/core/support/feedback';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useOnline } from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDates';
import { openRoute } from '../navigation';
import { AccountDeletionReasons } from './AccountDeletionReasons';

const CLOSE_DELAY_MS = 3000;
const MIN_MESSAGE_LENGTH = 20;

type Step = 'reason' | 'details' | 'message';

/**
 * Form for requesting that support deletes the user's account. Users choose a reason and details,
 * and write a message.
 */
export function RequestAccountDeletionScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const contactReasons = useAppSelector(({ enums }) => enums.contactReason);
  const reasons =
    contactReasons.find(({ sv_id }) => sv_id === DELETE_ACCOUNT_ID)?.feedbackOptions ?? [];
  const [step, setStep] = useState<Step>('reason');
  const [reasonId, setReasonId] = useState<number>();
  /** Ids of the details that the user has chosen for the reason, in the order of choosing. */
  const [details, setDetails] = useState<readonly number[]>([]);
  const [askingToDiscard, setAskingToDiscard] = useState(false);
  const pictures = useFormPictures();
  const form = useFormFields({ defaultValues: { NOTES: '' } });
  const { attempt, busy, finish, finished: sent, toast } = useActionRunner();

  const reason = reasons.find(({ id }) => id === reasonId);
  const detailOptions = reason?.childOptions ?? [];
  const options = reason ? [reason.id, ...details] : [];

  const load = useEffectEvent(() => {
    if (contactReasons.length === 0) {
      void attempt('delete account: reasons', () => dispatch(getContactReasons()));
    }
  });
  useEffect(() => {
    if (online) load();
  }, [online]);

  const back = () => {
    if (step === 'message') {
      pictures.removeAll();
      setStep(detailOptions.length > 0 ? 'details' : 'reason');
    } else if (step === 'details') setStep('reason');
    else if (reason) setAskingToDiscard(true);
    else navigation.goBack();
  };

  /**
   * Closes the sheet that asks whether to discard the deletion request, and tells support in the
   * background which reason the user had chosen.
   */
  const closeQuestion = () => {
    setAskingToDiscard(false);
    dispatch(requestAccountDeletion({ options, notes: '' })).catch(({ message }) =>
      console.log(message),
    );
  };

  const send = form.submit(async ({ NOTES }) => {
    getOffBoarding({
      eventName: EVENTS_WITH_WHOLE_RECORD.delete_request,
      eventDescription: {
        delete_request_reason: reason?.name,
        delete_request_issue: detailOptions
          .filter(({ id }) => details.includes(id))
          .map(({ name }) => name),
        delete_request_date: getLocalDateTime(new Date()),
      },
    });
    getOffBoarding(OFFBOARDING_EVENT_INFO.delete_click);
    const request = { options, notes: NOTES, pictures: toUploadFiles(pictures.pictures) };
    if (!(await attempt('delete account', () => dispatch(requestAccountDeletion(request))))) return;
    finish(t('DELETE_ACCOUNT_SUCCESS_MESSAGE'), CLOSE_DELAY_MS, () => openRoute('Dashboard'));
  });

  const toggle = (id: number) =>
    setDetails(details.includes(id) ? details.filter((other) => other !== id) : [...details, id]);

  const steps = {
    reason: (
      <AccountDeletionReasons
        title={t('WHY_ARE_YOU_LEAVING_APP')}
        options={reasons}
        chosen={options.slice(0, 1)}
        onPick={(id) => {
          setReasonId(id);
          setDetails([]);
        }}
      />
    ),
    details: (
      <AccountDeletionReasons
        title={t(toTranslationKey(reason?.name))}
        text={t('PLEASE_SPECIFY_MORE')}
        options={detailOptions}
        chosen={details}
        multiple
        onPick={toggle}
      />
    ),
    message: (
      <>
        <View style={{ gap: spacing.xs }}>
          <Text variant="display" role="heading">
            {t(toTranslationKey(reason?.name))}
          </Text>
          {details.map((id) => (
            <Text key={id}>
              {t(toTranslationKey(detailOptions.find((option) => option.id === id)?.name))}
            </Text>
          ))}
        </View>
        <View style={{ gap: spacing.s }}>
          <FormFields form={form} fields={[notes]} />
          <Text variant="caption">{`${t('MINIMUM_20_CHARACTER')}.`}</Text>
        </View>
        <PicturesField pictures={pictures} hint={t('MAX_FILES_SUPPORTED')} />
      </>
    ),
  };

  return (
    <Screen
      header={<Header title={t('GET_IN-TOUCH_WITH_US')} onBack={busy || sent ? undefined : back} />}
      footer={
        step === 'message' ? (
          <Button
            // Without a key, the button "Next" would become this one, and a double tap would press both.
            key="send"
            look="danger"
            icon="delete"
            label={t('DELETE_ACCOUNT')}
            onPress={send}
            loading={busy || pictures.adding}
            disabled={sent}
          />
        ) : (
          <Button
            label={t('NEXT')}
            disabled={step === 'reason' ? !reason : details.length === 0}
            // If the chosen reason has no details to choose from, the message to support comes
            // next.
            onPress={() =>
              setStep(step === 'reason' && detailOptions.length > 0 ? 'details' : 'message')
            }
          />
        )
      }
      toast={toast}
      scrollRef={form.scrollRef}
      saving={busy || sent}
      loading={busy && contactReasons.length === 0}
    >
      {steps[step]}
      <DiscardChangesSheet
        open={askingToDiscard}
        onClose={closeQuestion}
        onLeave={navigation.goBack}
      />
    </Screen>
  );
}

const tooShort = (text: string): ValidationError | undefined =>
  text.length < MIN_MESSAGE_LENGTH ? ['MIN_LIMIT_MESSAGE', MIN_MESSAGE_LENGTH] : undefined;

const notes: FieldDefinition<{ NOTES: string }> = {
  name: 'NOTES',
  label: 'PLEASE_SHARE_MORE_DETAIL_WITH_US',
  placeholder: 'NOTES_PLACEHOLDER',
  control: 'notes',
  capitalize: false,
  required: true,
  checks: [tooShort],
};
