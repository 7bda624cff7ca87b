import type { ReactNode } from 'react';
import { useRef } from 'react';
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

export const Overlay: Overlay = ({ visible, closing = false, onBack, onClosed, ...props }) => {
  const view = useRef<ViewInstance>(null);
  useCloseOnBack(visible && !closing, onBack, view);
  return <Modal {...props} ref={view} visible={visible} onDismiss={onClosed} />;
};
