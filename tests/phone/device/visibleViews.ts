import { getCurrentAlert } from '../native/alerts';
import { getTopSheetOrAllViews, isHiddenSheet } from './simulatedSheets';
import { getTextFieldText, isTextField } from './simulatedTextFields';
import { getTextInView, isTextView, type NativeView, type Props, rootViews } from './viewTree';

/**
 * Returns the children that can be visible: only the top screen of a stack, and only the active
 * tab.
 */
function activeChildren({ name, children }: NativeView): NativeView[] {
  const screens = children.filter((child) => child.name === 'RNSScreen');
  if (screens.length === 0) return children;
  if (/Stack/.test(name)) return screens.slice(-1);
  return screens.filter(({ props }) => props.activityState !== 0);
}

const isHidden = (view: NativeView) => isHiddenSheet(view) || hasHidingProps(view.props);

const hasHidingProps = (props: Props) =>
  props.display === 'none' ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.accessibilityElementsHidden === true;

/** Walks through all visible views. `filter` selects some of the views that have the same parent. */
function* walkVisible(
  siblings: NativeView[],
  filter: (siblings: NativeView[]) => NativeView[],
): Generator<NativeView> {
  for (const view of filter(siblings.filter((sibling) => !isHidden(sibling)))) {
    yield view;
    yield* walkVisible(activeChildren(view), filter);
  }
}

const fillsParent = ({ props }: NativeView) =>
  props.position === 'absolute' &&
  [props.top, props.bottom, props.left, props.right].every((distance) => distance === 0);

/** Returns the views that a touch can reach: a view that fills its parent covers those behind it. */
function filterTouchable(siblings: NativeView[]): NativeView[] {
  const fromBackToFront = siblings
    .filter(({ props }) => props.pointerEvents !== 'none')
    .sort((one, other) => Number(one.props.zIndex ?? 0) - Number(other.props.zIndex ?? 0));
  const cover = fromBackToFront.findLastIndex(
    (view) => fillsParent(view) && view.props.pointerEvents !== 'box-none',
  );
  return fromBackToFront.slice(Math.max(cover, 0));
}

/** Returns all views that a user can see. */
export const visibleViews = () => [
  ...walkVisible(getTopSheetOrAllViews(rootViews()), (views) => views),
];

/** Returns all visible views that react to touches. */
export const findTouchableViews = () => [
  ...walkVisible(getTopSheetOrAllViews(rootViews()), filterTouchable),
];

/** Returns the text with which a screen reader announces the view. */
export const getScreenReaderLabel = (view: NativeView): string | undefined =>
  (view.props.accessibilityLabel as string) ??
  (view.props.accessible !== false && !isTextView(view) ? getTextInView(view) : undefined);

export const getAccessibilityRole = ({ props }: NativeView) =>
  props.role ?? props.accessibilityRole;

const describe = (view: NativeView): string => {
  const label = view.props.accessibilityLabel;
  if (isTextView(view)) return JSON.stringify(getTextInView(view));
  const content = isTextField(view) ? `= ${JSON.stringify(getTextFieldText(view))}` : '';
  return [getAccessibilityRole(view) ?? (content && 'field'), label && `[${label}]`, content]
    .filter(Boolean)
    .join(' ');
};

/**
 * Returns the visible screen as text, with one line for each view that has a text, label or role.
 * While an alert of the operating system is open, returns only the alert.
 */
export function screenAsText(): string {
  const alert = getCurrentAlert();
  if (alert)
    return [
      `alert ${JSON.stringify(alert.text)}`,
      ...alert.buttons.map(({ name }) => `  button [${name}]`),
    ].join('\n');
  const lines: string[] = [];
  const walk = (views: NativeView[], depth: number) => {
    for (const view of views) {
      if (isHidden(view)) continue;
      const line = describe(view);
      if (line) lines.push('  '.repeat(depth) + line);
      if (!isTextView(view)) walk(activeChildren(view), line ? depth + 1 : depth);
    }
  };
  walk(getTopSheetOrAllViews(rootViews()), 0);
  return lines.join('\n');
}
