import { createContext, useContext, useEffect, useRef, useState } from 'react';
import { Modal } from 'react-native';
import type { Overlay as Shared } from '../../src/platform/overlay';

/** What each of them stands in. */
const Around = createContext<readonly object[]>([]);
const there = new Set<object>();

/** As an iPhone does it: what comes while something else is there, or not quite gone, is never seen. */
export const Overlay: Shared = ({
  visible,
  closing: _,
  onBack,
  onClosed: onGone,
  children,
  ...props
}) => {
  const around = useContext(Around);
  const [self] = useState({});
  const [shown, setShown] = useState(false);
  const tell = useRef(onGone);
  useEffect(() => {
    tell.current = onGone;
  });
  useEffect(() => {
    if (!visible || [...there].some((other) => !around.includes(other))) return;
    there.add(self);
    setShown(true);
    return () => {
      setShown(false);
      setTimeout(() => {
        there.delete(self);
        tell.current?.();
      });
    };
  }, [visible, around, self]);
  useEffect(
    () => () => {
      there.delete(self);
      tell.current = undefined;
    },
    [self],
  );
  return (
    <Modal {...props} visible={shown} onRequestClose={onBack}>
      <Around value={[...around, self]}>{children}</Around>
    </Modal>
  );
};
