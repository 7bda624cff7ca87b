import { reportFault } from './phoneState';
import { descendants, sendEvent, textOf, type View } from './viewTree';

/** How long an iPhone needs to take a sheet away. */
const LEAVING_MS = 100;

interface Sheet {
  view: View;
  /** The sheets that it stands in. */
  on: number[];
}

export const isSheet = ({ name }: View) => /ModalHostView/.test(name);

const sheetsIn = (views: View[], on: number[] = []): Sheet[] =>
  views.flatMap((view) =>
    isSheet(view) && view.props.visible !== false
      ? [{ view, on }, ...sheetsIn(view.children, [...on, view.tag])]
      : sheetsIn(view.children, on),
  );

const shown = new Map<number, Sheet>();
const leaving = new Set<number>();
/** An iPhone believes that it shows them. */
const refused = new Set<number>();

const titleOf = ({ view }: Sheet) => JSON.stringify(textOf(view).slice(0, 60));

/** An iPhone shows a sheet only while no other is there, or still leaving, that it doesn't stand in. */
const inTheWay = ({ view, on }: Sheet) =>
  [...shown.values()].find(({ view: { tag } }) =>
    tag === view.tag ? leaving.has(tag) : !on.includes(tag),
  );

function leave(tag: number) {
  leaving.add(tag);
  setTimeout(() => {
    leaving.delete(tag);
    const view = shown.get(tag)?.view;
    shown.delete(tag);
    // React Native waits for it before it forgets the sheet.
    if (view) sendEvent(view, 'topDismiss');
  }, LEAVING_MS);
}

export function updateSheets(views: View[], ios: boolean) {
  const wanted = new Map(sheetsIn(views).map((sheet) => [sheet.view.tag, sheet]));
  for (const tag of refused) if (!wanted.has(tag)) refused.delete(tag);
  for (const tag of shown.keys()) {
    if (wanted.has(tag) || leaving.has(tag)) continue;
    if (ios) leave(tag);
    else shown.delete(tag);
  }
  for (const [tag, sheet] of wanted) {
    if (refused.has(tag)) continue;
    const isNew = !shown.has(tag) || leaving.has(tag);
    const other = ios && isNew && inTheWay(sheet);
    if (other) {
      refused.add(tag);
      reportFault(
        `an iPhone doesn't show the sheet ${titleOf(sheet)} while ${titleOf(other)} is there`,
      );
      continue;
    }
    if (isNew) setTimeout(() => sendEvent(sheet.view, 'topShow'));
    shown.set(tag, sheet);
  }
}

/** One that is wanted, but not shown. */
export const isHiddenSheet = (view: View) => isSheet(view) && !shown.has(view.tag);

/** What lies over everything else: a sheet, or nothing that can be used while one is leaving. */
export function frontViews(views: View[]): View[] {
  if (leaving.size > 0) return [];
  const sheet = [...descendants(views)].findLast(({ tag }) => shown.has(tag));
  return sheet ? [sheet] : views;
}
