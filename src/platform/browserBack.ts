/**
 * Makes the browser's back button close an open overlay, such as a sheet, before it leaves the
 * screen. While an overlay is open, the browser's history has one more entry, the "overlay entry".
 * It is removed when the last overlay closes, and a screen that opens replaces it. When the user
 * moves back or forward to it later, it is skipped.
 *
 * This module replaces the functions of `history`, so the navigators need not know of the entry.
 */
const OVERLAY_KEY = 'over';

const push = history.pushState.bind(history);
const replace = history.replaceState.bind(history);
const go = history.go.bind(history);
type EntryArguments = Parameters<typeof replace>;

/**
 * Delay before the overlay entry is removed. A sheet is often followed by another sheet or by a
 * screen, which then uses the same entry.
 */
const REMOVAL_DELAY_MS = 400;

const isOverlayState = (state: unknown) =>
  Boolean((state as Record<string, unknown> | null)?.[OVERLAY_KEY]);
const idOf = (state: unknown) => (state as { id?: string } | null)?.id;

/** Closes the topmost overlay. Undefined while no overlay is open. */
let closeOverlay: (() => void) | undefined;
/**
 * Id of the history entry that the navigators consider the current one. The overlay entry has the
 * same id as the entry below it.
 */
let currentId = idOf(history.state);
/**
 * Set while the overlay entry exists, also after a reload of the page. `replacement` is what the
 * navigators have replaced their current entry with in the meantime.
 */
let overlayEntry: { replacement?: EntryArguments } | undefined = isOverlayState(history.state)
  ? {}
  : undefined;
/** Moves through the history that have not ended yet. Only this module's own moves have `onEnd`. */
const pendingMoves: { onEnd?: () => void }[] = [];
let timer: ReturnType<typeof setTimeout> | undefined;

/** The last `beforeunload` event: the page closes, unless the user was asked and stays. */
let unloadEvent: Event | undefined;
/** A page that still exists after this time was not closed. A download, for example, fires the event, too. */
const UNLOAD_TIMEOUT_MS = 10_000;
const isUnloading = () =>
  unloadEvent &&
  !unloadEvent.defaultPrevented &&
  performance.now() - unloadEvent.timeStamp < UNLOAD_TIMEOUT_MS;

function move(by: number, onEnd?: () => void) {
  pendingMoves.push({ onEnd });
  go(by);
}

/** Called when the entry below the overlay entry is current again. Applies the replacement to it. */
function finishRemoval() {
  const replacement = overlayEntry?.replacement;
  overlayEntry = undefined;
  if (replacement) replace(...replacement);
}

/** Adds the overlay entry if an overlay is open, and removes it otherwise. */
function updateOverlayEntry() {
  if (pendingMoves.length > 0) return;
  // If the history changes during a reload, the browser confuses the overlay entry with the one below.
  if (isUnloading()) return scheduleUpdate(UNLOAD_TIMEOUT_MS);
  if (closeOverlay && !overlayEntry) {
    overlayEntry = {};
    push({ ...history.state, [OVERLAY_KEY]: true }, '');
  } else if (!closeOverlay && overlayEntry) {
    // If a screen has opened during the move, it has replaced the overlay entry: moves forward to it.
    move(-1, () => (overlayEntry ? finishRemoval() : move(1, () => {})));
  }
}

const scheduleUpdate = (milliseconds: number) => {
  clearTimeout(timer);
  timer = setTimeout(updateOverlayEntry, milliseconds);
};

/** Sets the function that the back button calls instead of leaving the screen, or removes it. */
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

// This module is loaded before the navigators, so its listener runs first and can stop the event.
window.addEventListener('popstate', (event) => {
  const endedMove = pendingMoves.shift();
  const isSameEntry = idOf(event.state) === currentId;
  if (endedMove?.onEnd || isSameEntry) event.stopImmediatePropagation();
  else currentId = idOf(event.state);
  scheduleUpdate(endedMove?.onEnd || !closeOverlay ? REMOVAL_DELAY_MS : 0);

  if (endedMove?.onEnd) endedMove.onEnd();
  // The user has moved forward to the overlay entry of a closed overlay: moves back.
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
