import { createContext, useContext, useEffect, useState, useSyncExternalStore } from 'react';

interface QueuedSheet {
  /** The parent sheet, if this sheet was opened inside of another one. */
  parent?: QueuedSheet;
  /** Called after the sheet has closed. */
  next?: () => void;
}

/** All sheets that are open or waiting to open, in the order in which they were opened. */
const queue: QueuedSheet[] = [];
const listeners = new Set<() => void>();

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
const notifyListeners = () => {
  for (const listener of listeners) listener();
};

const isInside = ({ parent }: QueuedSheet, other: QueuedSheet): boolean =>
  parent !== undefined && (parent === other || isInside(parent, other));

/**
 * Returns whether a sheet can be shown now. Phones show only one sheet at a time, together with the
 * sheets that were opened inside of it.
 */
const canBeShown = (queueEntry: QueuedSheet) =>
  queue.includes(queueEntry) &&
  queue.slice(0, queue.indexOf(queueEntry)).every((other) => isInside(queueEntry, other));

/**
 * Tells the components inside a sheet which sheet contains them, and whether that sheet is open.
 */
export const ParentSheetContext = createContext<
  { queueEntry: QueuedSheet; open: boolean } | undefined
>(undefined);

/**
 * Makes a sheet wait until earlier sheets have closed. Sheets that were opened inside of this sheet
 * close before it.
 */
export function useSheetQueue() {
  const parent = useContext(ParentSheetContext)?.queueEntry;
  const [queueEntry] = useState<QueuedSheet>(() => ({ parent }));
  useEffect(() => {
    queue.push(queueEntry);
    notifyListeners();
    return () => {
      queue.splice(queue.indexOf(queueEntry), 1);
      notifyListeners();
    };
  }, [queueEntry]);
  return {
    queueEntry,
    canShow: useSyncExternalStore(subscribe, () => canBeShown(queueEntry)),
    canClose: useSyncExternalStore(
      subscribe,
      () => !queue.some((other) => isInside(other, queueEntry)),
    ),
  };
}

/** The sheet that has just closed. Set only while its function `next` runs. */
let closedSheet: QueuedSheet | undefined;

/**
 * Runs the function that waits until this sheet has closed. That function can close the sheet below
 * and call `runAfterSheetClosed` again.
 */
export function runNext(sheet: QueuedSheet) {
  const { next } = sheet;
  sheet.next = undefined;
  closedSheet = sheet;
  next?.();
  closedSheet = undefined;
}

/**
 * Runs a function after the top sheet has closed, or at once if no sheet is open. Use it to open a
 * screen, the camera or a system dialog from a sheet: `runAfterSheetClosed(() =>
 * openRoute('Cattle')); onClose('button')`. Another sheet can be opened without this function,
 * because sheets wait for each other.
 */
export function runAfterSheetClosed(next: () => void) {
  const topSheet = queue.filter((sheet) => sheet !== closedSheet && canBeShown(sheet)).at(-1);
  if (topSheet) topSheet.next = next;
  else next();
}
