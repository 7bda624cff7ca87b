import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

/** What a window does for those who work with a keyboard. Phones do it by themselves. */
export interface Keys {
  /** While `open`, Escape is for this alone: neither for what lies behind it nor for what opened it. */
  useEscape: (open: boolean, close: () => void) => void;
  /** Of things that cover each other, the keyboard and screen readers find only the one in sight. */
  InSight: (props: { hidden: boolean; children: ReactNode }) => ReactNode;
  /** Hears the keys pressed within, by their names; `onKey` says whether it has used one. */
  KeyArea: (props: { onKey: (key: string) => boolean; children: ReactNode }) => ReactNode;
  /** Of things that the arrow keys lead through, only one is reached by Tab. */
  tabIndexOf: (reached: boolean) => 0 | -1 | undefined;
}

const opened: object[] = [];

export const useEscape: Keys['useEscape'] = (open, close) => {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!open) return;
    const self = {};
    opened.push(self);
    const listen = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || opened.at(-1) !== self) return;
      event.stopImmediatePropagation();
      closeNow();
    };
    window.addEventListener('keyup', listen, true);
    return () => {
      opened.splice(opened.indexOf(self), 1);
      window.removeEventListener('keyup', listen, true);
    };
  }, [open]);
};

export const InSight: Keys['InSight'] = ({ hidden, children }) => {
  const view = useRef<ViewInstance>(null);
  const wasHidden = useRef(hidden);
  useEffect(() => {
    // What had the focus is gone from sight; the next key begins here.
    if (wasHidden.current && !hidden)
      (view.current as unknown as HTMLElement).focus({ preventScroll: true });
    wasHidden.current = hidden;
  }, [hidden]);
  return (
    <View ref={view} tabIndex={-1} aria-hidden={hidden} {...{ inert: hidden }} style={styles.whole}>
      {children}
    </View>
  );
};

export const KeyArea: Keys['KeyArea'] = ({ onKey, children }) => {
  const press: ViewProps['onKeyDown'] = (event) => {
    const { key, altKey, ctrlKey, metaKey } = event.nativeEvent;
    if (!altKey && !ctrlKey && !metaKey && onKey(key)) event.preventDefault();
  };
  return <View onKeyDown={press}>{children}</View>;
};

export const tabIndexOf: Keys['tabIndexOf'] = (reached) => (reached ? 0 : -1);

const styles = StyleSheet.create({ whole: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 } });
