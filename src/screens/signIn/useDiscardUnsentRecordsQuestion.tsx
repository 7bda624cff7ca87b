import { useEffect, useRef, useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { getLanguages } from '@/core/session/languageSelection';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { hasUnsentRecords } from '@/sync/pushUnsentRecords';

/**
 * Protects the records of the phone's previous user that were not sent to the server yet. Call
 * `mayDiscard` before a sign-in: it asks the user whether to delete them, and returns the answer.
 * Render `question`, the sheet with this question. The hook also loads the list of languages.
 */
export function useDiscardUnsentRecordsQuestion() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  useEffect(() => {
    dispatch(getLanguages()).catch(console.log);
  }, [dispatch]);

  const [open, setOpen] = useState(false);
  const [owner, setOwner] = useState('');
  const resolveAnswer = useRef((_discard: boolean) => {});

  const reply = (discard: boolean) => {
    setOpen(false);
    resolveAnswer.current(discard);
  };
  useEffect(() => () => resolveAnswer.current(false), []);

  return {
    async mayDiscard(previousUser = '') {
      if (!(await hasUnsentRecords())) return true;
      setOwner(previousUser);
      setOpen(true);
      return new Promise<boolean>((resolve) => {
        resolveAnswer.current = resolve;
      });
    },
    question: (
      <ConfirmSheet
        open={open}
        onClose={() => reply(false)}
        title={t('WARNING')}
        message={fillPlaceholders(t('UNSENT_RECORDS_OF_OTHER_USER'), owner)}
        warningIcon
        danger
        staysOpen
        confirmLabel={t('CONTINUE')}
        onConfirm={() => reply(true)}
      />
    ),
  };
}
