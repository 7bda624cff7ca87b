import { createContext, useContext, useEffect, useState, useSyncExternalStore } from 'react';

interface Turn {
  /** The sheet that it stands in. */
  within?: Turn;
  /** What follows once it has gone. */
  next?: () => void;
}

/** Those that are there or want to be, in the order in which they came. */
const line: Turn[] = [];
const watching = new Set<() => void>();

const watch = (changed: () => void) => {
  watching.add(changed);
  return () => void watching.delete(changed);
};
const tell = () => {
  for (const changed of watching) changed();
};

const standsIn = ({ within }: Turn, other: Turn): boolean =>
  within !== undefined && (within === other || standsIn(within, other));

/** Phones show one sheet at a time, and besides it those that stand in it. */
const mayShow = (turn: Turn) =>
  line.includes(turn) && line.slice(0, line.indexOf(turn)).every((other) => standsIn(turn, other));

/** The sheet around, and whether it stays. */
export const ParentSheetContext = createContext<{ turn: Turn; open: boolean } | undefined>(
  undefined,
);

/** A sheet waits until those before it have gone, and goes after those that stand in it. */
export function useSheetQueue() {
  const within = useContext(ParentSheetContext)?.turn;
  const [turn] = useState<Turn>(() => ({ within }));
  useEffect(() => {
    line.push(turn);
    tell();
    return () => {
      line.splice(line.indexOf(turn), 1);
      tell();
    };
  }, [turn]);
  return {
    turn,
    shown: useSyncExternalStore(watch, () => mayShow(turn)),
    mayGo: useSyncExternalStore(watch, () => !line.some((other) => standsIn(other, turn))),
  };
}

/**
 * What a sheet leads to comes when it has gone: another screen, the camera, a question of the phone.
 * `onClose('button'); afterSheet(() => openRoute('Cattle'))`. Sheets themselves wait for their turn.
 */
export function afterSheetClosed(next: () => void) {
  const front = line.filter(mayShow).at(-1);
  if (front) front.next = next;
  else next();
}
