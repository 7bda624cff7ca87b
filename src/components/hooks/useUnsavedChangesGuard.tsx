import {
  type NavigationAction,
  StackActions,
  useNavigation,
  usePreventRemove,
  useRoute,
} from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useConfirmUnload } from '@/platform/confirmUnload';
import { hasBackButton } from '@/platform/hasBackButton';
import { DiscardChangesSheet } from '../sheets/DiscardChangesSheet';

interface Options {
  unsaved: boolean;
  /**
   * Asks for a confirmation even if the form has no unsaved changes, except when the user presses
   * the back button in the header or swipes the screen away on an iPhone.
   */
  always?: boolean;
  /**
   * Called to leave the form by "Cancel" or by the back button of the phone. By default, the app goes
   * back one screen, as it always does after the back button in the header.
   */
  leave?: () => void;
  /**
   * Called when the user leaves the form without saving, to discard data that is stored outside of
   * the form.
   */
  onLost?: () => void;
}

/**
 * Asks the user for a confirmation before unsaved changes of a form are lost: when they press the
 * back button of the header, the phone or the browser, the form's "Cancel", or a link. Before the
 * page is reloaded, the browser itself asks.
 *
 * `const guard = useUnsavedChangesGuard({ unsaved: useFormChanged(form) })`,
 * `<Header onBack={guard.goBack} />`, `{guard.confirmSheet}`. Call `guard.release()` after saving, so
 * that the screen can close without a question.
 */
export function useUnsavedChangesGuard({ unsaved, always = false, leave, onLost }: Options) {
  const navigation = useNavigation();
  const { key } = useRoute();
  const [confirming, setConfirming] = useState(false);
  /** The navigation that is stopped until the user confirms that unsaved changes may be lost. */
  const stoppedAction = useRef<NavigationAction>(undefined);
  const released = useRef(false);
  useConfirmUnload(unsaved);

  usePreventRemove(unsaved || (always && hasBackButton), ({ data: { action } }) => {
    if (released.current) return navigation.dispatch(action);
    stoppedAction.current = action;
    setConfirming(true);
    // A notification may have opened other screens above the form. They close, because the question
    // is visible only on the form's own screen.
    const { routes, index = 0 } = navigation.getState() ?? { routes: [] };
    const screensAbove = index - routes.findIndex((route) => route.key === key);
    if (screensAbove > 0) navigation.dispatch(StackActions.pop(screensAbove));
  });

  const leaveForm = () => {
    released.current = true;
    onLost?.();
    const action = stoppedAction.current;
    // Unlike the phone's back button, the back button in the header and a swipe on an iPhone name the
    // screen that they close.
    const isPhonesBackButton =
      (action?.type === 'GO_BACK' || action?.type === 'POP') && action.source !== key;
    if (leave && (!action || isPhonesBackButton)) leave();
    else if (action) navigation.dispatch(action);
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
