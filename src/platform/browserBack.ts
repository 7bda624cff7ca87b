/**
 * Makes the browser's back button close an open overlay, such as a sheet, before it leaves the
 * screen. While an overlay is open, the browser's history has an additional entry for the overlay.
 * This module removes the entry when the last overlay closes. If a new screen opens instead, the
 * entry of the screen replaces the entry of the overlay. If the user later reaches the entry of a
 * closed overlay with the forward button, this module moves back to the screen. For this purpose,
 * this module replaces the functions of the browser's `history`, so the navigation library needs no
 * changes.
 */
const OVERLAY_KEY = 'over';

const push = history.pushState.bind(history);
const replace = history.replaceState.bind(history);
const go = history.go.bind(history);
type EntryArguments = Parameters<typeof replace>;

/**
 * Time in milliseconds between closing an overlay and removing its entry from the browser's
 * history. Often another sheet or screen opens at once and uses the same entry.
 */
const REMOVAL_DELAY_MS = 400;

const isOverlayState = (state: unknown) =>
  Boolean((state as Record<string, unknown> | null)?.[OVERLAY_KEY]);
const idOf = (state: unknown) => (state as { id?: string } | null)?.id;

/**
 * Function that closes the topmost overlay, such as a sheet. Undefined while no overlay is open.
 */
let closeOverlay: (() => void) | undefined;
/**
 * Id of the entry in the browser's history that the navigation library considers the current one.
 * The entry for an open overlay has the same id as the entry of the screen below the overlay.
 */
let currentId = idOf(history.state);
/**
 * Defined while the browser's history contains an entry for an overlay, even after a reload of the
 * page. If the navigation library replaces the entry of the screen below the overlay during this
 * time, `replacement` contains the new entry.
 */
let overlayEntry: { replacement?: EntryArguments } | undefined = isOverlayState(history.state)
  ? {}
  : undefined;
/**
 * List of the steps back or forward in the browser's history that have started but not ended yet. A
 * step has `onEnd` if this module has started it.
 */
const pendingMoves: { onEnd?: () => void }[] = [];
let timer: ReturnType<typeof setTimeout> | undefined;

/**
 * The last `beforeunload` event of the browser. The page is about to close, unless the browser asks
 * the user for confirmation and the user decides to stay.
 */
let unloadEvent: Event | undefined;
/**
 * If the page still exists after this time in milliseconds, it is not closing. The event
 * `beforeunload` also occurs, for example, when a download starts.
 */
const UNLOAD_TIMEOUT_MS = 10_000;
const isUnloading = () =>
  unloadEvent &&
  !unloadEvent.defaultPrevented &&
  performance.now() - unloadEvent.timeStamp < UNLOAD_TIMEOUT_MS;

function move(by: number, onEnd?: () => void) {
  pendingMoves.push({ onEnd });
  go(by);
}

/**
 * Runs when the browser's history has moved from the entry of an overlay back to the entry of the
 * screen below. If the navigation library has asked to replace the entry of the screen while the
 * overlay was open, replaces it now.
 */
function finishRemoval() {
  const replacement = overlayEntry?.replacement;
  overlayEntry = undefined;
  if (replacement) replace(...replacement);
}

/**
 * Adds an entry for an overlay to the browser's history if an overlay is open. Otherwise removes
 * the entry.
 */
function updateOverlayEntry() {
  if (pendingMoves.length > 0) return;
  // If the history changes while the page reloads, the browser confuses the entry of the overlay
  // with the entry of the screen below it.
  if (isUnloading()) return scheduleUpdate(UNLOAD_TIMEOUT_MS);
  if (closeOverlay && !overlayEntry) {
    overlayEntry = {};
    push({ ...history.state, [OVERLAY_KEY]: true }, '');
  } else if (!closeOverlay && overlayEntry) {
    // If a new screen opens while the history is moving back, the entry of the new screen replaces
    // the entry of the overlay. The history must then move forward again to the new screen.
    move(-1, () => (overlayEntry ? finishRemoval() : move(1, () => {})));
  }
}

const scheduleUpdate = (milliseconds: number) => {
  clearTimeout(timer);
  timer = setTimeout(updateOverlayEntry, milliseconds);
};

/**
 * Sets the function that the browser's back button calls instead of leaving the screen. Without an
 * argument, the back button leaves the screen again.
 */
export function setBrowserBackHandler(close: (() => void) | undefined) {
  closeOverlay = close;
  scheduleUpdate(close ? 0 : REMOVAL_DELAY_MS);
}

history.pushState = (...entry) => {
  currentId = idOf(entry[0]);
  if (overlayEntry) replace(...entry);
  else push(...entry);
  overlayEntry = undefined;
};

history.replaceState = (state, ...rest) => {
  currentId = idOf(state);
  if (overlayEntry) overlayEntry.replacement = [state, ...rest];
  replace(overlayEntry ? { ...state, [OVERLAY_KEY]: true } : state, ...rest);
};

history.go = (by = 0) => move(by < 0 && overlayEntry && pendingMoves.length === 0 ? by - 1 : by);

// This module must be loaded before the navigation library. Its listener for the browser's history
// then runs first and can stop the event.
window.addEventListener('popstate', (event) => {
  const endedMove = pendingMoves.shift();
  const isSameEntry = idOf(event.state) === currentId;
  if (endedMove?.onEnd || isSameEntry) event.stopImmediatePropagation();
  else currentId = idOf(event.state);
  scheduleUpdate(endedMove?.onEnd || !closeOverlay ? REMOVAL_DELAY_MS : 0);

  if (endedMove?.onEnd) endedMove.onEnd();
  // The user has pressed the browser's forward button and reached the entry of an overlay that is
  // already closed. Moves back to the screen.
  else if (isOverlayState(event.state)) move(-1, () => {});
  else if (overlayEntry && isSameEntry) {
    finishRemoval();
    if (closeOverlay) closeOverlay();
    else go(-1);
  } else overlayEntry = undefined;
});

window.addEventListener('beforeunload', (event) => {
  unloadEvent = event;
});

scheduleUpdate(REMOVAL_DELAY_MS);
