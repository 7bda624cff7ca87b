import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/components/Button';
import { type Field, Fields, useFields } from '@/components/fields/Fields';
import type { ValidationError } from '@/components/fields/validators';
import { Header } from '@/components/Header';
import { useAttempt } from '@/components/hooks/useAttempt';
import { PicturesField } from '@/components/pictures/PicturesField';
import { toUploadFiles, usePictures } from '@/components/pictures/usePictures';
import { Screen } from '@/components/Screen';
import { DiscardChangesSheet } from '@/components/sheets/DiscardChangesSheet';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO, RECORD_EVENTS } from '@/constants/analyticsEvents';
import { DELETE_ACCOUNT_ID } from '@/constants/serverIds';
import { getContactReasons } from '@/core/lists/actions';
import { requestAccountDeletion } from '@/core/support/feedback';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/events';
import { useOnline } from '@/store/hooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { getLocalDateTime } from '@/utils/dates';
import { openRoute } from '../navigation';
import { DeletionReasons } from './DeletionReasons';

const SENT_MS = 3000;
const SHORTEST = 20;

type Step = 'why' | 'what' | 'words';

/** Asks the back office to delete the account: why, what exactly, and in the user's own words. */
export function DeleteAccountScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const online = useOnline();
  const reasons = useAppSelector(({ enums }) => enums.contactReason);
  const causes = reasons.find(({ sv_id }) => sv_id === DELETE_ACCOUNT_ID)?.feedbackOptions ?? [];
  const [step, setStep] = useState<Step>('why');
  const [causeId, setCauseId] = useState<number>();
  /** In the order in which they were chosen. */
  const [details, setDetails] = useState<readonly number[]>([]);
  const [leaving, setLeaving] = useState(false);
  const pictures = usePictures();
  const form = useFields({ defaultValues: { NOTES: '' } });
  const { attempt, busy, finish, finished: sent, toast } = useAttempt();

  const cause = causes.find(({ id }) => id === causeId);
  const troubles = cause?.childOptions ?? [];
  const options = cause ? [cause.id, ...details] : [];

  const load = useEffectEvent(() => {
    if (reasons.length === 0) {
      void attempt('delete account: reasons', () => dispatch(getContactReasons()));
    }
  });
  useEffect(() => {
    if (online) load();
  }, [online]);

  const back = () => {
    if (step === 'words') {
      pictures.removeAll();
      setStep(troubles.length > 0 ? 'what' : 'why');
    } else if (step === 'what') setStep('why');
    else if (cause) setLeaving(true);
    else navigation.goBack();
  };

  /** The back office hears of what was chosen, also from those who stay. Nobody waits for it. */
  const stopAsking = () => {
    setLeaving(false);
    dispatch(requestAccountDeletion({ options, notes: '' })).catch(({ message }) =>
      console.log(message),
    );
  };

  const send = form.submit(async ({ NOTES }) => {
    getOffBoarding({
      eventName: RECORD_EVENTS.delete_request,
      eventDescription: {
        delete_request_reason: cause?.name,
        delete_request_issue: troubles
          .filter(({ id }) => details.includes(id))
          .map(({ name }) => name),
        delete_request_date: getLocalDateTime(new Date()),
      },
    });
    getOffBoarding(OFFBOARDING_EVENT_INFO.delete_click);
    const farewell = { options, notes: NOTES, pictures: toUploadFiles(pictures.pictures) };
    if (!(await attempt('delete account', () => dispatch(requestAccountDeletion(farewell)))))
      return;
    finish(t('DELETE_ACCOUNT_SUCCESS_MESSAGE'), SENT_MS, () => openRoute('Dashboard'));
  });

  const toggle = (id: number) =>
    setDetails(details.includes(id) ? details.filter((one) => one !== id) : [...details, id]);

  const steps = {
    why: (
      <DeletionReasons
        title={t('WHY_ARE_YOU_LEAVING_APP')}
        options={causes}
        chosen={options.slice(0, 1)}
        onPick={(id) => {
          setCauseId(id);
          setDetails([]);
        }}
      />
    ),
    what: (
      <DeletionReasons
        title={t(toTranslationKey(cause?.name))}
        text={t('PLEASE_SPECIFY_MORE')}
        options={troubles}
        chosen={details}
        multiple
        onPick={toggle}
      />
    ),
    words: (
      <>
        <View style={{ gap: space.xs }}>
          <Text variant="display" role="heading">
            {t(toTranslationKey(cause?.name))}
          </Text>
          {details.map((id) => (
            <Text key={id}>{t(toTranslationKey(troubles.find((one) => one.id === id)?.name))}</Text>
          ))}
        </View>
        <View style={{ gap: space.s }}>
          <Fields form={form} fields={[notes]} />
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
        step === 'words' ? (
          <Button
            look="danger"
            icon="delete"
            label={t('DELETE_ACCOUNT')}
            onPress={send}
            loading={busy}
            disabled={sent}
          />
        ) : (
          <Button
            label={t('NEXT')}
            disabled={step === 'why' ? !cause : details.length === 0}
            // There may be nothing more to say about a cause.
            onPress={() => setStep(step === 'why' && troubles.length > 0 ? 'what' : 'words')}
          />
        )
      }
      toast={toast}
      scrollRef={form.scrollRef}
      loading={busy && reasons.length === 0}
    >
      {steps[step]}
      <DiscardChangesSheet open={leaving} onClose={stopAsking} onLeave={navigation.goBack} />
    </Screen>
  );
}

const tooShort = (text: string): ValidationError | undefined =>
  text.length < SHORTEST ? ['MIN_LIMIT_MESSAGE', SHORTEST] : undefined;

const notes: Field<{ NOTES: string }> = {
  name: 'NOTES',
  label: 'PLEASE_SHARE_MORE_DETAIL_WITH_US',
  placeholder: 'NOTES_PLACEHOLDER',
  control: 'notes',
  capitalize: false,
  required: true,
  checks: [tooShort],
};
