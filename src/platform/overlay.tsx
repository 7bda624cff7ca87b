import { type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { Modal, type ModalProps, type ViewInstance } from 'react-native';
import { useCloseOnBack } from './closeOnBack';

/** A view on top of the whole screen, such as a sheet or a dialog. */
interface OverlayProps
  extends Omit<ModalProps, 'visible' | 'onRequestClose' | 'onShow' | 'onDismiss'> {
  visible: boolean;
  /** True while the overlay is closing and still partly visible. It then ignores key presses. */
  closing?: boolean;
  /** Called when the user wants to close the overlay with the Escape key or the back button. */
  onBack: () => void;
  /**
   * Called when the overlay has disappeared completely. On an iPhone, the next overlay can open
   * only then.
   */
  onClosed?: () => void;
  children: ReactNode;
}

export type Overlay = (props: OverlayProps) => ReactNode;

/**
 * Returns the focus to the control that opened an overlay as soon as the overlay begins to close.
 * `Modal` would return it only after the closing animation. The user may already be typing in another
 * field by then.
 */
function useReturnFocus(open: boolean, closing: boolean, view: RefObject<ViewInstance | null>) {
  const opener = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const focused = document.activeElement as HTMLElement;
    // A text field with `autoFocus` in the overlay already has the focus.
    if (!open || (view.current as unknown as HTMLElement).contains(focused)) return;
    opener.current = focused;
    // If a control has the focus now, `Modal` returns the focus to it after the closing animation.
    focused.blur();
  }, [open, view]);
  useEffect(() => (open ? () => opener.current?.focus() : undefined), [open]);
  useEffect(() => {
    if (!closing) return;
    // If the user presses Enter twice to close the overlay, the second press would open it again, or
    // save the form in which the user was typing.
    const ignoreEnter = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' || event.target !== opener.current) return;
      event.preventDefault();
      event.stopPropagation();
    };
    window.addEventListener('keydown', ignoreEnter, true);
    return () => window.removeEventListener('keydown', ignoreEnter, true);
  }, [closing]);
}

export const Overlay: Overlay = ({ visible, closing = false, onBack, onClosed, ...props }) => {
  const view = useRef<ViewInstance>(null);
  const open = visible && !closing;
  useCloseOnBack(open, onBack, view);
  // Must come after `useCloseOnBack`, which makes the opener reachable again.
  useReturnFocus(open, closing, view);
  return <Modal {...props} ref={view} visible={visible} onDismiss={onClosed} />;
};
