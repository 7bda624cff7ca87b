import { useEffect, useEffectEvent, useRef } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';
import type { Overlay as Shared } from './overlay';

/**
 * Time until `onClosed` is called if the system does not report that the overlay has closed. Only
 * iPhones report it.
 */
const CLOSED_TIMEOUT_MS = Platform.OS === 'ios' ? 1000 : 0;

/**
 * Allows every orientation. Otherwise an iPhone or iPad that is held sideways would rotate the
 * screen when an overlay opens.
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
