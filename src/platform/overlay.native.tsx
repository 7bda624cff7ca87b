import { useEffect, useEffectEvent, useRef } from 'react';
import { Modal, type ModalProps, Platform } from 'react-native';
import type { Overlay as Shared } from './overlay';

/** An iPhone says when it has taken something away, and nobody waits for ever if it doesn't. */
const TAKEN_AWAY_MS = Platform.OS === 'ios' ? 1000 : 0;

/** An iPhone or iPad that is held sideways would else turn upright under it. */
const everyWay: ModalProps['supportedOrientations'] = [
  'portrait',
  'portrait-upside-down',
  'landscape',
];

export const Overlay: Shared = ({ visible, closing: _, onBack, onClosed: onGone, ...props }) => {
  const there = useRef(false);
  const tell = () => {
    if (!there.current) return;
    there.current = false;
    onGone?.();
  };
  const tellLate = useEffectEvent(tell);
  useEffect(() => {
    if (visible) {
      there.current = true;
      return;
    }
    const timer = setTimeout(() => tellLate(), TAKEN_AWAY_MS);
    return () => clearTimeout(timer);
  }, [visible]);
  return (
    <Modal
      {...props}
      visible={visible}
      supportedOrientations={everyWay}
      onRequestClose={onBack}
      onDismiss={tell}
    />
  );
};
