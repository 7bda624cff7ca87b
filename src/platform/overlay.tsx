import type { ReactNode } from 'react';
import { useRef } from 'react';
import { Modal, type ModalProps, type ViewInstance } from 'react-native';
import { useCloseOnBack } from './closeOnBack';

/** What covers the whole screen, such as a sheet. */
interface OverlayProps
  extends Omit<ModalProps, 'visible' | 'onRequestClose' | 'onShow' | 'onDismiss'> {
  visible: boolean;
  /** It is still seen, but on its way out: it hears no key any more. */
  closing?: boolean;
  /** Asked for by the back button of the phone or the browser, and by Escape. */
  onBack: () => void;
  /** Called once it has left the screen: an iPhone shows nothing else before. */
  onClosed?: () => void;
  children: ReactNode;
}

export type Overlay = (props: OverlayProps) => ReactNode;

export const Overlay: Overlay = ({
  visible,
  closing: leaving = false,
  onBack,
  onClosed: onGone,
  ...props
}) => {
  const view = useRef<ViewInstance>(null);
  useCloseOnBack(visible && !leaving, onBack, view);
  return <Modal {...props} ref={view} visible={visible} onDismiss={onGone} />;
};
