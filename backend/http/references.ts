import { z } from 'zod';
import type { ListName } from '../catalogue/names';
import type { Kind } from '../store/records';
import { id } from './values';

/** What a request may name: a record of the ranch, or a value of a list that never changes. */
export type Named = Kind | ListName;

interface Ranch {
  knows: (kind: Named, id: number) => boolean;
}

/** Reading a body never waits, so there is one ranch at a time that it is held against. */
let ranch: Ranch | undefined;

export const heldAgainst = <T>(its: Ranch, read: () => T): T => {
  ranch = its;
  try {
    return read();
  } finally {
    ranch = undefined;
  }
};

export const isKnown = (kind: Named, id: number) => {
  if (!ranch) throw new Error('There is no ranch that the body could be held against.');
  return ranch.knows(kind, id);
};

export const unknown = (kind: string, id: unknown) => `There is no ${kind} ${id} on this ranch.`;

/**
 * The id of something that the ranch has or had: what was recorded without a connection may name what
 * somebody else has deleted since.
 */
export const idOf = (kind: Named) =>
  id.refine((id) => isKnown(kind, id), { error: ({ input }) => unknown(kind, input) });

/** Ids that may be missing come as null, those of older forms as 0. */
export const idOrNull = (kind: Named) => idOf(kind).nullable();
export const idOrZero = (kind: Named) =>
  z
    .int()
    .nonnegative()
    .refine((id) => id === 0 || isKnown(kind, id), {
      error: ({ input }) => unknown(kind, input),
    });
