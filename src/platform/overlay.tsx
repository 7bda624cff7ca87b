import type { ReactNode } from 'react';
import { useRef } from 'react';
import { Modal, type ModalProps, type ViewInstance } from 'react-native';
import { useCloseOnBack } from './closeOnBack';

/** A view that covers the whole screen, such as a sheet. */
interface OverlayProps
  extends Omit<ModalProps, 'visible' | 'onRequestClose' | 'onShow' | 'onDismiss'> {
  visible: boolean;
  /** True while the overlay disappears. It ignores key presses then. */
  closing?: boolean;
  /** Called when the user presses Escape or the back button of the phone or browser. */
  onBack: () => void;
  /** Called when the overlay has disappeared. An iPhone can't show another overlay before. */
  onClosed?: () => void;
  children: ReactNode;
}

export type Overlay = (props: OverlayProps) => ReactNode;

export const Overlay: Overlay = ({ visible, closing = false, onBack, onClosed, ...props }) => {
  const view = useRef<ViewInstance>(null);
  useCloseOnBack(visible && !closing, onBack, view);
  return <Modal {...props} ref={view} visible={visible} onDismiss={onClosed} />;
};
