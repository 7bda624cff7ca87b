import { type NavigationAction, useNavigation, usePreventRemove } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useConfirmUnload } from '@/platform/confirmUnload';
import { DiscardChangesSheet } from '../sheets/DiscardChangesSheet';

interface Options {
  /** Something was filled in or changed. */
  unsaved: boolean;
  /** Asks even if nothing was changed, except when the arrow in the header is pressed. */
  always?: boolean;
  /** The form's own way out; one screen back unless it has one. */
  leave?: () => void;
  /** What else goes with the work that is left. */
  onLost?: () => void;
}

/**
 * One question before work is lost, whatever leads away: the arrow in the header, the form's
 * "Cancel", the system's or the browser's back, a link. A reload is asked about by the browser itself.
 *
 * `const guard = useLeaveGuard({ unsaved: useChanged(form) })`,
 * `<Header onBack={guard.goBack} />`, `{guard.question}`; `guard.release()` lets the screen go once
 * everything is saved.
 */
export function useLeaveGuard({ unsaved, always = false, leave, onLost }: Options) {
  const navigation = useNavigation();
  const [asked, setAsked] = useState(false);
  /** Where the user was going when the question came up. */
  const wanted = useRef<NavigationAction>(undefined);
  const free = useRef(false);
  useConfirmUnload(unsaved);

  usePreventRemove(unsaved || always, ({ data: { action } }) => {
    if (free.current) return navigation.dispatch(action);
    wanted.current = action;
    setAsked(true);
  });

  const go = () => {
    free.current = true;
    onLost?.();
    const away = wanted.current;
    if (leave && (!away || away.type === 'GO_BACK' || away.type === 'POP')) leave();
    else if (away) navigation.dispatch(away);
    else navigation.goBack();
  };

  return {
    /** For the arrow in the header. */
    goBack() {
      free.current = !unsaved;
      navigation.goBack();
    },
    /** For the form's "Cancel". */
    cancel() {
      wanted.current = undefined;
      if (unsaved || always) setAsked(true);
      else go();
    },
    release() {
      free.current = true;
    },
    confirmSheet: <DiscardChangesSheet open={asked} onClose={() => setAsked(false)} onLeave={go} />,
  };
}
