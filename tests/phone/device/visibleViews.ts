import { getCurrentAlert } from '../native/alerts';
import { getTopSheetOrAllViews, isHiddenSheet } from './simulatedSheets';
import { getTextFieldText, isTextField } from './simulatedTextFields';
import { descendants, getTextInView, isTextView, type NativeView, type Props } from './viewTree';

/**
 * Returns the children that can be visible: only the top screen of a stack, and only the active
 * tab.
 */
export function activeChildren({ name, children }: NativeView): NativeView[] {
  const screens = children.filter((child) => child.name === 'RNSScreen');
  if (screens.length === 0) return children;
  if (/Stack/.test(name)) return screens.slice(-1);
  return screens.filter(({ props }) => props.activityState !== 0);
}

/** Returns whether neither users nor screen readers notice a view. */
export const isHidden = (view: NativeView) => isHiddenSheet(view) || hasHidingProps(view.props);

const hasHidingProps = (props: Props) =>
  props.display === 'none' ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.accessibilityElementsHidden === true;

function* walkVisible(siblings: NativeView[]): Generator<NativeView> {
  for (const view of siblings) {
    if (isHidden(view)) continue;
    yield view;
    yield* walkVisible(activeChildren(view));
  }
}

/** Returns all views of the current screen, also those that a user has to scroll to. */
export const visibleViews = () => [...walkVisible(getTopSheetOrAllViews())];

export const isMapMarker = ({ name }: NativeView) =>
  /^MLRN(MarkerView|PointAnnotation)$/.test(name);

/**
 * Returns the map marker that contains a view. The views in a marker don't receive touches, because
 * React Native doesn't know where the map draws them. The map sends a tap to the marker instead.
 */
export const findMarkerAround = ({ tag }: NativeView) =>
  visibleViews().find(
    (view) =>
      isMapMarker(view) && [...descendants(view.children)].some((child) => child.tag === tag),
  );

/** Returns the text with which a screen reader announces the view. */
export const getScreenReaderLabel = (view: NativeView): string | undefined =>
  (view.props.accessibilityLabel as string) ??
  (view.props.accessible !== false && !isTextView(view) ? getTextInView(view) : undefined);

export const getAccessibilityRole = ({ props }: NativeView) =>
  props.role ?? props.accessibilityRole;

export const isDisabled = ({ props }: NativeView) =>
  (props.accessibilityState as { disabled?: boolean } | undefined)?.disabled === true;

const describe = (view: NativeView): string => {
  const label = view.props.accessibilityLabel;
  if (isTextView(view)) return JSON.stringify(getTextInView(view));
  const content = isTextField(view) ? `= ${JSON.stringify(getTextFieldText(view))}` : '';
  return [
    getAccessibilityRole(view) ?? (content && 'field'),
    label && `[${label}]`,
    content,
    isDisabled(view) && '(disabled)',
  ]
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
  walk(getTopSheetOrAllViews(), 0);
  return lines.join('\n');
}
