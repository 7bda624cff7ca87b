import { z } from 'zod';
import type { FixedListName } from '../catalogue/addNamesForIds';
import type { RecordKind } from '../store/recordTypes';
import { id } from './valueSchemas';

/** Kind of record, or name of a fixed list, that an id in a request can refer to. */
export type ReferenceKind = RecordKind | FixedListName;

interface IdSource {
  hasId: (kind: ReferenceKind, id: number) => boolean;
}

/**
 * The ranch whose ids are currently accepted by the schemas. One variable is enough for all
 * requests, because a request is validated synchronously.
 */
let idSource: IdSource | undefined;

/**
 * Calls `parse`, which validates a request. During this call the schemas accept only ids that exist
 * on the given ranch.
 */
export const parseWithIdsOfRanch = <T>(ranch: IdSource, parse: () => T): T => {
  idSource = ranch;
  try {
    return parse();
  } finally {
    idSource = undefined;
  }
};

export const isIdOfExistingRecord = (kind: ReferenceKind, id: number) => {
  if (!idSource) throw new Error('Ids can only be checked within parseWithIdsOfRanch().');
  return idSource.hasId(kind, id);
};

export const createUnknownIdMessage = (kind: string, id: unknown) =>
  `There is no ${kind} ${id} on this ranch.`;

/**
 * Returns a schema that accepts the id of any record of the ranch. Ids of deleted records are
 * accepted too, because a phone without a connection may refer to a record that another user has
 * deleted.
 */
export const existingIdSchema = (kind: ReferenceKind) =>
  id.refine((id) => isIdOfExistingRecord(kind, id), {
    error: ({ input }) => createUnknownIdMessage(kind, input),
  });

export const existingIdOrNullSchema = (kind: ReferenceKind) => existingIdSchema(kind).nullable();

/** Returns a schema for an optional record id. The app sends 0 if there is no id. */
export const existingIdOrZeroSchema = (kind: ReferenceKind) =>
  z
    .int()
    .nonnegative()
    .refine((id) => id === 0 || isIdOfExistingRecord(kind, id), {
      error: ({ input }) => createUnknownIdMessage(kind, input),
    });
