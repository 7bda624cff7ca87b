import { type NavigationAction, useNavigation, usePreventRemove } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslate } from '@/localization/i18n';
import { ConfirmSheet } from '../sheets/ConfirmSheet';

/**
 * One question before unsaved work is lost, whatever leads away: the arrow in the header, the
 * system's or the browser's back, a swipe, a link. `leave` is the form's own way out.
 *
 * `const guard = useLeaveGuard(form.formState.isDirty)`, `<Header onBack={guard.goBack} />`,
 * `{guard.question}`; after a save `guard.release()` lets the screen go.
 */
export function useLeaveGuard(unsaved: boolean, leave?: () => void) {
  const t = useTranslate();
  const navigation = useNavigation();
  const [asked, setAsked] = useState(false);
  /** Where the user was going when the question came up. */
  const wanted = useRef<NavigationAction>(undefined);
  const free = useRef(false);

  usePreventRemove(unsaved, ({ data: { action } }) => {
    if (free.current) return navigation.dispatch(action);
    wanted.current = action;
    setAsked(true);
  });

  const go = () => {
    free.current = true;
    if (wanted.current) navigation.dispatch(wanted.current);
    else if (leave) leave();
    else navigation.goBack();
  };

  return {
    goBack: () => navigation.goBack(),
    /** The form's "Cancel": the same question, then its own way out. */
    cancel() {
      wanted.current = undefined;
      if (unsaved) setAsked(true);
      else go();
    },
    release() {
      free.current = true;
    },
    question: (
      <ConfirmSheet
        open={asked}
        onClose={() => setAsked(false)}
        warningIcon
        title={t('UNSAVE_DATA')}
        message={t('LEAVE_MESSAGE')}
        confirmLabel={t('CONFIRM')}
        cancelLabel={t('CANCEL')}
        onConfirm={go}
      />
    ),
  };
}
