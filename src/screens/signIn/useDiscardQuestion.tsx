import { useEffect, useRef, useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { getLanguages } from '@/core/session/languages';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { hasUnsentRecords } from '@/sync/push';

/**
 * For every screen on which somebody signs in. Where the phone still holds what another user never
 * sent, `mayDiscard` asks in the `question`.
 */
export function useDiscardQuestion() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  useEffect(() => {
    dispatch(getLanguages()).catch(console.log);
  }, [dispatch]);

  const [asked, setAsked] = useState(false);
  const answer = useRef((_discard: boolean) => {});

  const reply = (discard: boolean) => {
    setAsked(false);
    answer.current(discard);
  };
  useEffect(() => () => answer.current(false), []);

  return {
    async mayDiscard() {
      if (!(await hasUnsentRecords())) return true;
      setAsked(true);
      return new Promise<boolean>((resolve) => {
        answer.current = resolve;
      });
    },
    question: (
      <ConfirmSheet
        open={asked}
        onClose={() => reply(false)}
        title={t('WARNING')}
        message={t('UNSYNC_DATA_MESSAGE')}
        warningIcon
        danger
        staysOpen
        confirmLabel={t('CONTINUE')}
        onConfirm={() => reply(true)}
      />
    ),
  };
}
