import { useEffect, useEffectEvent, useRef } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';
import type { Overlay as Shared } from './overlay';

/**
 * Time in milliseconds after which the app considers a closing overlay, such as a sheet, as closed.
 * Only iPhones report when it has disappeared.
 */
const CLOSED_TIMEOUT_MS = Platform.OS === 'ios' ? 1000 : 0;

/**
 * Allows an overlay, such as a sheet, in every orientation of the phone. Otherwise an iPhone or
 * iPad that is held sideways would rotate the screen when an overlay opens.
 */
const allOrientations: ModalProps['supportedOrientations'] = [
  'portrait',
  'portrait-upside-down',
  'landscape',
];

export const Overlay: Shared = ({ visible, closing: _, onBack, onClosed, ...props }) => {
  const isPresent = useRef(false);
  const reportClosed = () => {
    if (!isPresent.current) return;
    isPresent.current = false;
    onClosed?.();
  };
  const reportClosedLate = useEffectEvent(reportClosed);
  useEffect(() => {
    if (visible) {
      isPresent.current = true;
      return;
    }
    const timer = setTimeout(() => reportClosedLate(), CLOSED_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [visible]);
  return (
    <Modal
      {...props}
      visible={visible}
      supportedOrientations={allOrientations}
      onRequestClose={onBack}
      onDismiss={reportClosed}
    />
  );
};
