import { createContext, useContext, useEffect, useRef, useState } from 'react';
import { Modal } from 'react-native';
import type { Overlay as OverlayComponent } from '../../src/platform/overlay';

/** The overlays, such as dialogs, inside which the current component is shown. */
const ParentOverlays = createContext<readonly object[]>([]);
const openOverlays = new Set<object>();

/**
 * Simulates overlays, such as dialogs, as on iOS: while one overlay is open or closing, iOS shows a
 * second overlay only if the second one is inside the first one.
 */
export const Overlay: OverlayComponent = ({
  visible,
  closing: _,
  onBack,
  onClosed: onGone,
  children,
  ...props
}) => {
  const parents = useContext(ParentOverlays);
  const [self] = useState({});
  const [isShown, setIsShown] = useState(false);
  const onGoneRef = useRef(onGone);
  useEffect(() => {
    onGoneRef.current = onGone;
  });
  useEffect(() => {
    if (!visible || [...openOverlays].some((other) => !parents.includes(other))) return;
    openOverlays.add(self);
    setIsShown(true);
    return () => setIsShown(false);
  }, [visible, parents, self]);
  useEffect(() => {
    if (!isShown) return;
    // Runs after the content has disappeared from the screen.
    return () => {
      setTimeout(() => {
        openOverlays.delete(self);
        onGoneRef.current?.();
      });
    };
  }, [isShown, self]);
  useEffect(
    () => () => {
      openOverlays.delete(self);
      onGoneRef.current = undefined;
    },
    [self],
  );
  return (
    <Modal {...props} visible={isShown} onRequestClose={onBack}>
      <ParentOverlays value={[...parents, self]}>{children}</ParentOverlays>
    </Modal>
  );
};
