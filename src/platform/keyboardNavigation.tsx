import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

/** Supports users who work with a keyboard in a browser. Phones do this by themselves. */
export interface KeyboardNavigation {
  /**
   * Wraps one of several layers that cover each other. While `hidden` is true, the keyboard and
   * screen readers skip the layer.
   */
  InertWhenHidden: (props: { hidden: boolean; children: ReactNode }) => ReactNode;
  /**
   * Calls `onKey` with the name of each key that is pressed inside. `onKey` returns whether it
   * handled the key.
   */
  KeyPressListener: (props: { onKey: (key: string) => boolean; children: ReactNode }) => ReactNode;
  /**
   * Returns key handlers for checkboxes, radio buttons and tabs: Space selects, arrow keys move
   * within the group.
   */
  choiceKeyHandlers: (role: ViewProps['role']) => Pick<ViewProps, 'onKeyDown'> | undefined;
  /**
   * Returns the `tabIndex` for an element of a group in which arrow keys move the focus. Tab
   * reaches only the element with `isTabStop`.
   */
  rovingTabIndex: (isTabStop: boolean) => 0 | -1 | undefined;
}

export const InertWhenHidden: KeyboardNavigation['InertWhenHidden'] = ({ hidden, children }) => {
  const view = useRef<ViewInstance>(null);
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    // The previously focused element is hidden now. Moves the focus here, unless a field inside has
    // already taken it.
    if (!hidden && !element.contains(document.activeElement))
      element.focus({ preventScroll: true });
  }, [hidden]);
  return (
    <View ref={view} tabIndex={-1} aria-hidden={hidden} {...{ inert: hidden }} style={styles.whole}>
      {children}
    </View>
  );
};

const ARROW_STEPS: Record<string, number> = {
  ArrowDown: 1,
  ArrowRight: 1,
  ArrowUp: -1,
  ArrowLeft: -1,
};
const CHOICE_ROLES: readonly unknown[] = ['checkbox', 'radio', 'tab'];

const handleChoiceKey: ViewProps['onKeyDown'] = (event) => {
  const { key, repeat } = event.nativeEvent as unknown as KeyboardEvent;
  const control = event.currentTarget as unknown as HTMLElement;
  if ((event.target as unknown) !== control) return;
  const step = ARROW_STEPS[key];
  const role = control.getAttribute('role');
  const group = control.closest('[role$=group],[role=tablist]');
  const groupControls = [...(group?.querySelectorAll<HTMLElement>(`[role=${role}]`) ?? [])].filter(
    ({ tabIndex }) => tabIndex === 0,
  );
  if (key === ' ') {
    if (!repeat) control.click();
    event.preventDefault();
  } else if (step) {
    groupControls.at((groupControls.indexOf(control) + step) % groupControls.length)?.focus();
    event.preventDefault();
  } else if (key === 'Tab' && role !== 'checkbox') {
    // Tab leaves the group: the other controls can't be focused until the browser has moved the
    // focus.
    const others = groupControls.filter((other) => other !== control);
    for (const other of others) other.tabIndex = -1;
    setTimeout(() => {
      for (const other of others) other.tabIndex = 0;
    });
  }
};

export const choiceKeyHandlers: KeyboardNavigation['choiceKeyHandlers'] = (role) =>
  CHOICE_ROLES.includes(role) ? { onKeyDown: handleChoiceKey } : undefined;

export const KeyPressListener: KeyboardNavigation['KeyPressListener'] = ({ onKey, children }) => {
  const press: ViewProps['onKeyDown'] = (event) => {
    const { key, altKey, ctrlKey, metaKey } = event.nativeEvent;
    if (!altKey && !ctrlKey && !metaKey && onKey(key)) event.preventDefault();
  };
  return <View onKeyDown={press}>{children}</View>;
};

export const rovingTabIndex: KeyboardNavigation['rovingTabIndex'] = (isTabStop) =>
  isTabStop ? 0 : -1;

const styles = StyleSheet.create({ whole: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 } });
