import { frontViews, isHiddenSheet } from './sheets';
import { fieldText, isTextField } from './textFields';
import { isText, type Props, rootViews, textOf, type View } from './viewTree';

/** Of the screens on a stack, and of the tabs, one is seen. */
function layers({ name, children }: View): View[] {
  const screens = children.filter((child) => child.name === 'RNSScreen');
  if (screens.length === 0) return children;
  if (/Stack/.test(name)) return screens.slice(-1);
  return screens.filter(({ props }) => props.activityState !== 0);
}

const isHidden = (view: View) => isHiddenSheet(view) || isHiddenBy(view.props);

const isHiddenBy = (props: Props) =>
  props.display === 'none' ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.accessibilityElementsHidden === true;

function* seenIn(views: View[], passes: (view: View) => boolean): Generator<View> {
  for (const view of views) {
    if (isHidden(view) || !passes(view)) continue;
    yield view;
    yield* seenIn(layers(view), passes);
  }
}

/** What somebody sees who looks at the phone. */
export const visibleViews = () => [...seenIn(frontViews(rootViews()), () => true)];

/** What a finger can touch of it. */
export const touchableViews = () => [
  ...seenIn(frontViews(rootViews()), ({ props }) => props.pointerEvents !== 'none'),
];

/** What a screen reader calls it. */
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

/** The screen in words: one line for everything that has some. */
export function screenAsText(): string {
  const lines: string[] = [];
  const walk = (views: View[], depth: number) => {
    for (const view of views) {
      if (isHidden(view)) continue;
      const words = describe(view);
      if (words) lines.push('  '.repeat(depth) + words);
      if (!isText(view)) walk(layers(view), words ? depth + 1 : depth);
    }
  };
  walk(frontViews(rootViews()), 0);
  return lines.join('\n');
}
