import { type ComponentType, lazy } from 'react';

type Load = () => Promise<ComponentType>;

const waiting: Load[] = [];

/** A screen that the first one can do without: `later(async () => (await import('…')).Screen)`. */
export function later(load: Load) {
  waiting.push(load);
  return lazy(async () => ({ default: await load() }));
}

/** Once the application is in use, a browser fetches them all: the connection may go any moment. */
export const fetchRest = () => Promise.allSettled(waiting.map((load) => load()));
