/*
 * Serves the list of pastures and the requests that add, update and remove them. A sent body is
 * checked by one shared set of fields, reduced by kept to the stored form, and widened by
 * pastureRecord for the answer. Adding and updating therefore store and return the same shape.
 */
import { z } from 'zod';
import { get, post } from '../http/endpoint';
import { idOf, idOrZero } from '../http/references';
import { frontendBatchId, id, text, toNumber, typedNumber, utc, watermark } from '../http/values';
import { refuseIfUsed } from '../ranch/refuseIfUsed';
import type { Ranch, Stored } from '../store/ranch';
import type { Pasture } from '../store/records';

/**
 * Builds a range that is symmetric around zero and includes its ends: degrees(90) accepts -90 to
 * 90.
 */
const degrees = (limit: number) => z.number().min(-limit).max(limit);
const amount = z.union([z.number().nonnegative(), typedNumber]).nullish();

/** The first point comes again as the last. */
const outline = z
  .array(z.strictObject({ item1: degrees(90), item2: degrees(180) }))
  .refine((points) => {
    // An empty outline passes, and so does a single point, which is its own last. Points A, B, C
    // fail, while A, B, C, A pass.
    const [first, last] = [points[0], points.at(-1)];
    return points.length === 0 || (first?.item1 === last?.item1 && first?.item2 === last?.item2);
  }, 'has to end where it begins');

const pastureBody = {
  name: text.trim().min(1),
  description: text,
  ranchId: idOf('ranch').optional(),
  acres: amount,
  paymentDate: z.union([utc, z.literal('')]).nullish(),
  pastureFrequencyId: idOf('frequency').nullish(),
  cost: amount,
  pastureOwnershipId: idOrZero('landOwnership').nullish(),
  frontendBatchId: frontendBatchId.optional(),
  centralLat: degrees(90).nullish(),
  centralLon: degrees(180).nullish(),
  polygon: outline.nullish(),
};
const newPasture = z.strictObject(pastureBody);

/**
 * Lists each stored field by name, so ranchId and frontendBatchId stay out of the record. Missing
 * values become null, or an empty list for the polygon. An update that leaves out acres thus sets
 * it to null instead of keeping the old number.
 */
const kept = (body: z.output<typeof newPasture>): Pasture => ({
  name: body.name,
  description: body.description,
  acres: body.acres ?? null,
  cost: toNumber(body.cost),
  paymentDate: body.paymentDate ?? null,
  pastureFrequencyId: body.pastureFrequencyId ?? null,
  pastureOwnershipId: body.pastureOwnershipId ?? null,
  centralLat: body.centralLat ?? null,
  centralLon: body.centralLon ?? null,
  polygon: body.polygon ?? [],
});

/**
 * Adds the ranch id in two forms, nested and flat, to the stored fields. The added keys come after
 * the spread, so they win over stored ones of the same name.
 */
const pastureRecord = (ranch: Ranch, pasture: Stored<Pasture>) => ({
  ...pasture,
  ranch: { id: ranch.id },
  ranch_id: ranch.id,
  animal_count: 0,
  administratedBy: '',
});

export const placeEndpoints = [
  get(
    '/common/pastures',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch.changes('pasture', query.ModifiedOn).map((pasture) => pastureRecord(ranch, pasture)),
  ),
  post('/common/pastures/add', { body: newPasture }, ({ ranch, body }) =>
    pastureRecord(
      ranch,
      ranch.once(
        'pasture',
        body.frontendBatchId,
        body,
        () => ranch.add('pasture', kept(body)),
        ({ id }) => ranch.change('pasture', id, kept(body)),
      ),
    ),
  ),
  post(
    '/common/pastures/update',
    { body: z.strictObject({ id, ...pastureBody }) },
    ({ ranch, body }) =>
      pastureRecord(
        ranch,
        ranch.change('pasture', ranch.present('pasture', body.id).id, kept(body)),
      ),
  ),
  post(
    '/common/pastures/remove',
    { body: z.strictObject({ id, pastureId: id }) },
    ({ ranch, body }) => {
      // Has to run before the removal: when it throws because an animal is still on this pasture,
      // the record stays.
      refuseIfUsed(ranch, (animal) => animal.pastureId === body.id);
      ranch.remove('pasture', body.id);
      return null;
    },
  ),
];
