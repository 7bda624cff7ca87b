/*
 * Builds the same four requests (list, add, edit and remove) for each kind of plain list in the
 * catalogue. The catalogue entry supplies the path and the form fields, so a further kind needs no
 * handler of its own here.
 */
import { z } from 'zod';
import { type PlainKind, type PlainList, plainKinds, plainLists } from '../catalogue/plainLists';
import { get, post } from '../http/endpoint';
import { frontendBatchId, id, watermark } from '../http/values';
import { refuseIfUsed } from '../ranch/refuseIfUsed';

const endpointsOf = (kind: PlainKind) => {
  const { path, form } = plainLists[kind];
  // Read a second time as the general PlainList type, under which both properties may be missing.
  // Without alsoKnownAs the spread in the remove schema adds no key. With it, the id must be sent
  // under both names with equal values: 5 and 5 pass, 5 and 6 fail.
  const { holds, alsoKnownAs }: PlainList = plainLists[kind];
  return [
    get(
      path,
      { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
      ({ ranch, query }) => ranch.changes(kind, query.ModifiedOn),
    ),
    post(
      `${path}/add`,
      { body: z.strictObject({ ...form, frontendBatchId: frontendBatchId.optional() }) },
      ({ ranch, body: { frontendBatchId, ...record } }) =>
        ranch.once(
          kind,
          frontendBatchId,
          record,
          () => ranch.add(kind, record),
          ({ id }) => ranch.change(kind, id, record),
        ),
    ),
    post(
      `${path}/edit`,
      { body: z.strictObject({ id, ...form }) },
      ({ ranch, body: { id, ...record } }) =>
        ranch.change(kind, ranch.present(kind, id).id, record),
    ),
    post(
      `${path}/remove`,
      {
        body: z
          .strictObject({ id, ...(alsoKnownAs && { [alsoKnownAs]: id }) })
          .refine((body) => Object.values(body).every((number) => number === body.id)),
      },
      ({ ranch, body }) => {
        // Kinds without a holds test are removed without looking at the animals.
        if (holds) refuseIfUsed(ranch, (animal) => holds(animal, body.id));
        ranch.remove(kind, body.id);
        return null;
      },
    ),
  ];
};

export const plainListEndpoints = plainKinds.flatMap(endpointsOf);
