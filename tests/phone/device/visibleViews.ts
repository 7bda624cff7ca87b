import { frontViews, isHiddenSheet } from './sheets';
import { fieldText, isTextField } from './textFields';
import { isText, type Props, rootViews, textOf, type View } from './viewTree';

/** Returns the children that can be visible: only the top screen of a stack, and only the active tab. */
function activeChildren({ name, children }: View): View[] {
  const screens = children.filter((child) => child.name === 'RNSScreen');
  if (screens.length === 0) return children;
  if (/Stack/.test(name)) return screens.slice(-1);
  return screens.filter(({ props }) => props.activityState !== 0);
}

const isHidden = (view: View) => isHiddenSheet(view) || hasHidingProps(view.props);

const hasHidingProps = (props: Props) =>
  props.display === 'none' ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.accessibilityElementsHidden === true;

function* walkVisible(views: View[], filter: (view: View) => boolean): Generator<View> {
  for (const view of views) {
    if (isHidden(view) || !filter(view)) continue;
    yield view;
    yield* walkVisible(activeChildren(view), filter);
  }
}

/** Returns all views that a user can see. */
export const visibleViews = () => [...walkVisible(frontViews(rootViews()), () => true)];

/** Returns all visible views that react to touches. */
export const touchableViews = () => [
  ...walkVisible(frontViews(rootViews()), ({ props }) => props.pointerEvents !== 'none'),
];

/** Returns the text with which a screen reader announces the view. */
export const labelOf = (view: View): string | undefined =>
  (view.props.accessibilityLabel as string) ??
  (view.props.accessible !== false && !isText(view) ? textOf(view) : undefined);

export const roleOf = ({ props }: View) => props.role ?? props.accessibilityRole;

const describe = (view: View): string => {
  const label = view.props.accessibilityLabel;
  if (isText(view)) return JSON.stringify(textOf(view));
  const content = isTextField(view) ? `= ${JSON.stringify(fieldText(view))}` : '';
  return [roleOf(view) ?? (content && 'field'), label && `[${label}]`, content]
    .filter(Boolean)
    .join(' ');
};

/** Returns the visible screen as text, with one line for each view that has a text, label or role. */
export function screenAsText(): string {
  const lines: string[] = [];
  const walk = (views: View[], depth: number) => {
    for (const view of views) {
      if (isHidden(view)) continue;
      const line = describe(view);
      if (line) lines.push('  '.repeat(depth) + line);
      if (!isText(view)) walk(activeChildren(view), line ? depth + 1 : depth);
    }
  };
  walk(frontViews(rootViews()), 0);
  return lines.join('\n');
}
