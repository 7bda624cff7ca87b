import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

/** What a window does for those who work with a keyboard. Phones do it by themselves. */
export interface KeyboardNavigation {
  /** Of things that cover each other, the keyboard and screen readers find only the one in sight. */
  InertWhenHidden: (props: { hidden: boolean; children: ReactNode }) => ReactNode;
  /** Hears the keys pressed within, by their names; `onKey` says whether it has used one. */
  KeyPressListener: (props: { onKey: (key: string) => boolean; children: ReactNode }) => ReactNode;
  /** Hears the keys on what is chosen rather than pressed: Space chooses it, arrows lead through its group. */
  choiceKeyHandlers: (role: ViewProps['role']) => Pick<ViewProps, 'onKeyDown'> | undefined;
  /** Of things that the arrow keys lead through, only one is reached by Tab. */
  rovingTabIndex: (reached: boolean) => 0 | -1 | undefined;
}

export const InertWhenHidden: KeyboardNavigation['InertWhenHidden'] = ({ hidden, children }) => {
  const view = useRef<ViewInstance>(null);
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    // What had the focus is gone from sight; the next key begins here, or in a field that has asked for it.
    if (!hidden && !element.contains(document.activeElement))
      element.focus({ preventScroll: true });
  }, [hidden]);
  return (
    <View ref={view} tabIndex={-1} aria-hidden={hidden} {...{ inert: hidden }} style={styles.whole}>
      {children}
    </View>
  );
};

const steps: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };
const choices: readonly unknown[] = ['checkbox', 'radio', 'tab'];

const chooseByKey: ViewProps['onKeyDown'] = (event) => {
  const { key, repeat } = event.nativeEvent as unknown as KeyboardEvent;
  const one = event.currentTarget as unknown as HTMLElement;
  if ((event.target as unknown) !== one) return;
  const step = steps[key];
  const role = one.getAttribute('role');
  const group = one.closest('[role$=group],[role=tablist]');
  const all = [...(group?.querySelectorAll<HTMLElement>(`[role=${role}]`) ?? [])].filter(
    ({ tabIndex }) => tabIndex === 0,
  );
  if (key === ' ') {
    if (!repeat) one.click();
    event.preventDefault();
  } else if (step) {
    all.at((all.indexOf(one) + step) % all.length)?.focus();
    event.preventDefault();
  } else if (key === 'Tab' && role !== 'checkbox') {
    // The next stop is what follows the group.
    const others = all.filter((other) => other !== one);
    for (const other of others) other.tabIndex = -1;
    setTimeout(() => {
      for (const other of others) other.tabIndex = 0;
    });
  }
};

export const choiceKeyHandlers: KeyboardNavigation['choiceKeyHandlers'] = (role) =>
  choices.includes(role) ? { onKeyDown: chooseByKey } : undefined;

export const KeyPressListener: KeyboardNavigation['KeyPressListener'] = ({ onKey, children }) => {
  const press: ViewProps['onKeyDown'] = (event) => {
    const { key, altKey, ctrlKey, metaKey } = event.nativeEvent;
    if (!altKey && !ctrlKey && !metaKey && onKey(key)) event.preventDefault();
  };
  return <View onKeyDown={press}>{children}</View>;
};

export const rovingTabIndex: KeyboardNavigation['rovingTabIndex'] = (reached) => (reached ? 0 : -1);

const styles = StyleSheet.create({ whole: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 } });
