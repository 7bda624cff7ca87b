import { z } from 'zod';
import type { FixedListName } from '../catalogue/namesById';
import type { RecordKind } from '../store/records';
import { id } from './valueSchemas';

/** Kind of record, or name of a fixed list, that an id in a request can refer to. */
export type ReferenceKind = RecordKind | FixedListName;

interface IdSource {
  hasId: (kind: ReferenceKind, id: number) => boolean;
}

/**
 * The ranch whose ids the schemas accept. One variable is enough, because parsing is synchronous.
 */
let idSource: IdSource | undefined;

/** Runs `parse`. Meanwhile the schemas of this file accept the ids of `ranch`. */
export const withIdsOfRanch = <T>(ranch: IdSource, parse: () => T): T => {
  idSource = ranch;
  try {
    return parse();
  } finally {
    idSource = undefined;
  }
};

export const idExists = (kind: ReferenceKind, id: number) => {
  if (!idSource) throw new Error('Ids can only be checked within withIdsOfRanch().');
  return idSource.hasId(kind, id);
};

export const unknownIdMessage = (kind: string, id: unknown) =>
  `There is no ${kind} ${id} on this ranch.`;

/**
 * Schema for the id of a record of the ranch. Accepts deleted records, because a phone without a
 * connection may refer to a record that another user has deleted.
 */
export const existingIdSchema = (kind: ReferenceKind) =>
  id.refine((id) => idExists(kind, id), { error: ({ input }) => unknownIdMessage(kind, input) });

export const existingIdOrNullSchema = (kind: ReferenceKind) => existingIdSchema(kind).nullable();

/** Schema for an optional id that is sent as 0 if there is none. */
export const existingIdOrZeroSchema = (kind: ReferenceKind) =>
  z
    .int()
    .nonnegative()
    .refine((id) => id === 0 || idExists(kind, id), {
      error: ({ input }) => unknownIdMessage(kind, input),
    });
