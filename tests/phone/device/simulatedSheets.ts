import { isIos, reportFault } from './phoneState';
import { descendants, getTextInView, type NativeView, rootViews, sendEvent } from './viewTree';

/** Duration of the closing animation on iOS. */
const CLOSING_MS = 100;

interface Sheet {
  view: NativeView;
  /** React Native's view numbers (`tag`) of the sheets that contain this sheet. */
  parents: number[];
}

export const isSheet = ({ name }: NativeView) => /ModalHostView/.test(name);

/** Android hides the sheets of a screen while another screen covers it. */
const childrenWithSheets = ({ name, children }: NativeView) =>
  isIos || name !== 'RNSScreenStack' ? children : children.slice(-1);

const sheetsIn = (views: NativeView[], parents: number[] = []): Sheet[] =>
  views.flatMap((view) =>
    isSheet(view) && view.props.visible !== false
      ? [{ view, parents }, ...sheetsIn(view.children, [...parents, view.tag])]
      : sheetsIn(childrenWithSheets(view), parents),
  );

const openSheets = new Map<number, Sheet>();
const closingSheets = new Set<number>();
/**
 * Sheets that the app has opened but iOS does not show, because another sheet was open. React
 * Native treats them as visible.
 */
const blockedSheets = new Set<number>();

const titleOf = ({ view }: Sheet) => JSON.stringify(getTextInView(view).slice(0, 60));

/**
 * Returns the open or closing sheet that prevents iOS from showing this sheet. Sheets that contain
 * this sheet don't prevent it.
 */
const findBlockingSheet = ({ view, parents }: Sheet) =>
  [...openSheets.values()].find(({ view: { tag } }) =>
    tag === view.tag ? closingSheets.has(tag) : !parents.includes(tag),
  );

function closeSheet(tag: number) {
  closingSheets.add(tag);
  setTimeout(() => {
    closingSheets.delete(tag);
    const view = openSheets.get(tag)?.view;
    openSheets.delete(tag);
    // React Native removes a closed sheet only after it has received the event `topDismiss`.
    if (view) sendEvent(view, 'topDismiss');
  }, CLOSING_MS);
}

export function updateSheetsFromViews(views: NativeView[]) {
  const requestedSheets = new Map(sheetsIn(views).map((sheet) => [sheet.view.tag, sheet]));
  for (const tag of blockedSheets) if (!requestedSheets.has(tag)) blockedSheets.delete(tag);
  for (const tag of openSheets.keys()) {
    if (requestedSheets.has(tag) || closingSheets.has(tag)) continue;
    if (isIos) closeSheet(tag);
    else openSheets.delete(tag);
  }
  for (const [tag, sheet] of requestedSheets) {
    if (blockedSheets.has(tag)) continue;
    const isNew = !openSheets.has(tag) || closingSheets.has(tag);
    const other = isIos && isNew && findBlockingSheet(sheet);
    if (other) {
      blockedSheets.add(tag);
      reportFault(
        `an iPhone doesn't show the sheet ${titleOf(sheet)} while ${titleOf(other)} is open`,
      );
      continue;
    }
    if (isNew) setTimeout(() => sendEvent(sheet.view, 'topShow'));
    openSheets.set(tag, sheet);
  }
}

/** Returns whether the view is a sheet that the app has opened but the phone does not show. */
export const isHiddenSheet = (view: NativeView) => isSheet(view) && !openSheets.has(view.tag);

/**
 * Returns the top sheet, or all views if none is open. Returns no views while a sheet is closing.
 */
export function getTopSheetOrAllViews(): NativeView[] {
  if (closingSheets.size > 0) return [];
  const views = rootViews();
  const sheet = [...descendants(views)].findLast(({ tag }) => openSheets.has(tag));
  return sheet ? [sheet] : views;
}
