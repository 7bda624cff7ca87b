import { type NavigationAction, useNavigation, usePreventRemove } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useConfirmUnload } from '@/platform/confirmUnload';
import { DiscardChangesSheet } from '../sheets/DiscardChangesSheet';

interface Options {
  /** True if the form has unsaved changes. */
  unsaved: boolean;
  /** Also asks if nothing was changed, except when the user presses the back button in the header. */
  always?: boolean;
  /** Called to leave the form. By default, the app goes back one screen. */
  leave?: () => void;
  /** Called when the user leaves without saving, to discard data outside of the form. */
  onLost?: () => void;
}

/**
 * Asks the user before unsaved changes are lost: by the back button of the header, the system or the
 * browser, by the form's "Cancel", or by a link. Before a reload, the browser itself asks.
 *
 * `const guard = useLeaveGuard({ unsaved: useFormChanged(form) })`,
 * `<Header onBack={guard.goBack} />`, `{guard.confirmSheet}`. Call `guard.release()` after saving, so
 * that the screen can close without a question.
 */
export function useLeaveGuard({ unsaved, always = false, leave, onLost }: Options) {
  const navigation = useNavigation();
  const [confirming, setConfirming] = useState(false);
  /** The navigation that was stopped to ask the user. */
  const stoppedAction = useRef<NavigationAction>(undefined);
  const released = useRef(false);
  useConfirmUnload(unsaved);

  usePreventRemove(unsaved || always, ({ data: { action } }) => {
    if (released.current) return navigation.dispatch(action);
    stoppedAction.current = action;
    setConfirming(true);
  });

  const leaveForm = () => {
    released.current = true;
    onLost?.();
    const navigationAction = stoppedAction.current;
    if (
      leave &&
      (!navigationAction || navigationAction.type === 'GO_BACK' || navigationAction.type === 'POP')
    )
      leave();
    else if (navigationAction) navigation.dispatch(navigationAction);
    else navigation.goBack();
  };

  return {
    /** Handles the back button in the header. */
    goBack() {
      released.current = !unsaved;
      navigation.goBack();
    },
    /** Handles the form's "Cancel" button. */
    cancel() {
      stoppedAction.current = undefined;
      if (unsaved || always) setConfirming(true);
      else leaveForm();
    },
    release() {
      released.current = true;
    },
    confirmSheet: (
      <DiscardChangesSheet
        open={confirming}
        onClose={() => setConfirming(false)}
        onLeave={leaveForm}
      />
    ),
  };
}
