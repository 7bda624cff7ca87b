import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

/**
 * Helps users who control the app in a browser with a keyboard. Phones need no help from the app.
 */
export interface KeyboardNavigation {
  /**
   * Contains one of several layers that lie on top of each other, such as the menu above the tabs.
   * While `hidden` is true, the keyboard and screen readers can't reach the layer.
   */
  InertWhenHidden: (props: { hidden: boolean; children: ReactNode }) => ReactNode;
  /**
   * Calls `onKey` with the name of each key that the user presses while a control inside this
   * component has the focus. `onKey` returns whether it has handled the key.
   */
  KeyPressListener: (props: { onKey: (key: string) => boolean; children: ReactNode }) => ReactNode;
  /**
   * Returns the key handlers for a checkbox, radio button or tab: the space key selects it, and the
   * arrow keys move to its neighbours.
   */
  choiceKeyHandlers: (role: ViewProps['role']) => Pick<ViewProps, 'onKeyDown'> | undefined;
  /**
   * Returns the `tabIndex` for a control in a group, such as a radio button. The tab key reaches
   * only the control with `isTabStop`; the arrow keys reach the others.
   */
  rovingTabIndex: (isTabStop: boolean) => 0 | -1 | undefined;
}

export const InertWhenHidden: KeyboardNavigation['InertWhenHidden'] = ({ hidden, children }) => {
  const view = useRef<ViewInstance>(null);
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    // The control that had the keyboard focus is hidden now. Moves the focus to the visible layer,
    // unless a text field in it already has the focus.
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
    // When the user presses the tab key, the keyboard focus must leave the whole group of controls.
    // The other controls of the group therefore can't get the focus until the browser has moved it
    // out of the group.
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
