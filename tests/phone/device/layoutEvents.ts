import { getFrame } from './layout';
import { descendants, type Props, rootViews, sendEvent } from './viewTree';

/**
 * The animated properties of each view, by its `tag`. Reanimated applies them again when the app
 * renders the view.
 */
export const animatedProps = new Map<number, Props>();

/** The last layout that the app has received for each view. */
const reportedLayouts = new WeakMap<object, string>();
let isReportScheduled = false;

function sendLayoutEvents() {
  isReportScheduled = false;
  for (const view of descendants(rootViews())) {
    if (!view.props.onLayout) continue;
    const layout = getFrame(view);
    const text = JSON.stringify(layout);
    if (reportedLayouts.get(view.handle) === text) continue;
    reportedLayouts.set(view.handle, text);
    sendEvent(view, 'topLayout', { target: view.tag, layout });
  }
}

/** Tells the app soon which views have moved or have a new size. */
export function reportLayouts() {
  if (!isReportScheduled) setTimeout(sendLayoutEvents);
  isReportScheduled = true;
}
