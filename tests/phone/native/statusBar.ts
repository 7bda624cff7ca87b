import { isIos, reportFaultOnce } from '../device/phoneState';
import { runListCommand } from '../device/scrolling';
import { getTextInView, type NativeView, rootViews } from '../device/viewTree';
import { activeChildren } from '../device/visibleViews';

/**
 * Walks through all views of the open screen, also those that lie behind others. An iPhone has no
 * native views for the content of a view with `display: 'none'`.
 */
function* walkOpenScreen(views: NativeView[]): Generator<NativeView> {
  for (const view of views) {
    if (view.props.display === 'none') continue;
    yield view;
    yield* walkOpenScreen(activeChildren(view));
  }
}

/**
 * Taps the status bar, which scrolls a list to its top on an iPhone. If several scroll views on the
 * screen have `scrollsToTop`, the iPhone scrolls none of them. Scroll views behind others count, too.
 */
export function tapStatusBar() {
  if (!isIos) return;
  const [list, ...others] = [...walkOpenScreen(rootViews())].filter(
    ({ name, props }) => name === 'RCTScrollView' && props.scrollsToTop !== false,
  );
  if (list && others.length === 0) return runListCommand(list, 'scrollTo', [0, 0]);
  const texts = others.map((view) => JSON.stringify(getTextInView(view).slice(0, 40)));
  if (texts.length > 0)
    reportFaultOnce(`a tap on the status bar scrolls nothing, because of ${texts.join(', ')}`);
}
