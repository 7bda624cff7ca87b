/**
 * The browser's "back" closes what lies over a screen before it leaves the screen. For that, one step
 * more stands in the browser's history while anything is open. Nobody else meets it: it is taken back
 * when all is closed, a screen that opens takes its place, and ways back and forward lead past it.
 */
const OURS = 'over';

const push = history.pushState.bind(history);
const replace = history.replaceState.bind(history);
const go = history.go.bind(history);
type Entry = Parameters<typeof replace>;

/** A sheet often follows another, or leads to a screen, which then use the same step. */
const QUIET_MS = 400;

const isOurs = (state: unknown) => Boolean((state as Record<string, unknown> | null)?.[OURS]);
const idOf = (state: unknown) => (state as { id?: string } | null)?.id;

/** What "back" does while something is open. */
let back: (() => void) | undefined;
/** The entry that the navigators know to be in; the step has the same id as the one below it. */
let here = idOf(history.state);
/** The step is there, and what it was changed into. A reload keeps it. */
let step: { changed?: Entry } | undefined = isOurs(history.state) ? {} : undefined;
/** Ways through the history that have begun and not yet arrived: our own say what follows. */
const underway: { arrived?: () => void }[] = [];
let timer: ReturnType<typeof setTimeout> | undefined;

/** The page is about to go, unless somebody was asked first and stays. */
let leaving: Event | undefined;
/** After this long it has stayed, as for a download. */
const LEAVING_MS = 10_000;
const isLeaving = () =>
  leaving && !leaving.defaultPrevented && performance.now() - leaving.timeStamp < LEAVING_MS;

function travel(by: number, arrived?: () => void) {
  underway.push({ arrived });
  go(by);
}

/** The entry below the step has become what the step was changed into. */
function land() {
  const changed = step?.changed;
  step = undefined;
  if (changed) replace(...changed);
}

function settle() {
  if (underway.length > 0) return;
  // A browser that fetches the page anew takes a step of this moment for the entry below it.
  if (isLeaving()) return settleIn(LEAVING_MS);
  if (back && !step) {
    step = {};
    push({ ...history.state, [OURS]: true }, '');
  } else if (!back && step) {
    // A screen that has opened meanwhile stands where the step was.
    travel(-1, () => (step ? land() : travel(1, () => {})));
  }
}

const settleIn = (milliseconds: number) => {
  clearTimeout(timer);
  timer = setTimeout(settle, milliseconds);
};

/** `close` is called for "back"; without it nothing is open any more. */
export function setBrowserBackHandler(close: (() => void) | undefined) {
  back = close;
  settleIn(close ? 0 : QUIET_MS);
}

history.pushState = (...entry) => {
  here = idOf(entry[0]);
  if (step) replace(...entry);
  else push(...entry);
  step = undefined;
};

history.replaceState = (state, ...rest) => {
  here = idOf(state);
  if (step) step.changed = [state, ...rest];
  replace(step ? { ...state, [OURS]: true } : state, ...rest);
};

history.go = (by = 0) => travel(by < 0 && step && underway.length === 0 ? by - 1 : by);

// Loaded before the navigators, it hears of everything first.
window.addEventListener('popstate', (event) => {
  const journey = underway.shift();
  const stays = idOf(event.state) === here;
  if (journey?.arrived || stays) event.stopImmediatePropagation();
  else here = idOf(event.state);
  settleIn(journey?.arrived || !back ? QUIET_MS : 0);

  if (journey?.arrived) journey.arrived();
  // Forward, to what was closed.
  else if (isOurs(event.state)) travel(-1, () => {});
  else if (step && stays) {
    land();
    if (back) back();
    else go(-1);
  } else step = undefined;
});

window.addEventListener('beforeunload', (event) => {
  leaving = event;
});

settleIn(QUIET_MS);
