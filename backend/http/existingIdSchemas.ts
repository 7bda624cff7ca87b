import { z } from 'zod';
import type { FixedListName } from '../catalogue/namesById';
import type { RecordKind } from '../store/records';
import { id } from './valueSchemas';

/** What a request may name: a record of the ranch, or a value of a list that never changes. */
export type ReferenceKind = RecordKind | FixedListName;

interface Ranch {
  hasId: (kind: ReferenceKind, id: number) => boolean;
}

/** Reading a body never waits, so there is one ranch at a time that it is held against. */
let ranch: Ranch | undefined;

export const withIdsOfRanch = <T>(its: Ranch, read: () => T): T => {
  ranch = its;
  try {
    return read();
  } finally {
    ranch = undefined;
  }
};

export const idExists = (kind: ReferenceKind, id: number) => {
  if (!ranch) throw new Error('There is no ranch that the body could be held against.');
  return ranch.hasId(kind, id);
};

export const unknownIdMessage = (kind: string, id: unknown) =>
  `There is no ${kind} ${id} on this ranch.`;

/**
 * The id of something that the ranch has or had: what was recorded without a connection may name what
 * somebody else has deleted since.
 */
export const existingIdSchema = (kind: ReferenceKind) =>
  id.refine((id) => idExists(kind, id), { error: ({ input }) => unknownIdMessage(kind, input) });

/** Ids that may be missing come as null, those of older forms as 0. */
export const existingIdOrNullSchema = (kind: ReferenceKind) => existingIdSchema(kind).nullable();
export const existingIdOrZeroSchema = (kind: ReferenceKind) =>
  z
    .int()
    .nonnegative()
    .refine((id) => id === 0 || idExists(kind, id), {
      error: ({ input }) => unknownIdMessage(kind, input),
    });
