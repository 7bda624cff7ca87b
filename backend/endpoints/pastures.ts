import { z } from 'zod';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import { existingIdOrZeroSchema, existingIdSchema } from '../http/existingIdSchemas';
import {
  frontendBatchId,
  id,
  numberWithCommasSchema,
  text,
  toNumberOrZero,
  utcTime,
  watermark,
} from '../http/valueSchemas';
import { rejectIfAnimalsInside } from '../ranch/animalRecords';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { Pasture } from '../store/recordTypes';

const degrees = (limit: number) => z.number().min(-limit).max(limit);
const amount = z.union([z.number().nonnegative(), numberWithCommasSchema]).nullish();

/**
 * Corners of a pasture on the map. The last corner is the same as the first one, so that the border
 * is closed.
 */
const polygon = z
  .array(z.strictObject({ item1: degrees(90), item2: degrees(180) }))
  .refine((points) => {
    const [first, last] = [points[0], points.at(-1)];
    return points.length === 0 || (first?.item1 === last?.item1 && first?.item2 === last?.item2);
  }, 'must end with its first point');

const pastureBody = {
  name: text.trim().min(1),
  description: text,
  ranchId: existingIdSchema('ranch').optional(),
  acres: amount,
  paymentDate: z.union([utcTime, z.literal('')]).nullish(),
  pastureFrequencyId: existingIdSchema('frequency').nullish(),
  cost: amount,
  pastureOwnershipId: existingIdOrZeroSchema('landOwnership').nullish(),
  frontendBatchId: frontendBatchId.optional(),
  centralLat: degrees(90).nullish(),
  centralLon: degrees(180).nullish(),
  polygon: polygon.nullish(),
};
const newPasture = z.strictObject(pastureBody);

const toPasture = (body: z.output<typeof newPasture>): Pasture => ({
  name: body.name,
  description: body.description,
  acres: body.acres ?? null,
  cost: toNumberOrZero(body.cost),
  paymentDate: body.paymentDate ?? null,
  pastureFrequencyId: body.pastureFrequencyId ?? null,
  pastureOwnershipId: body.pastureOwnershipId ?? null,
  centralLat: body.centralLat ?? null,
  centralLon: body.centralLon ?? null,
  polygon: body.polygon ?? [],
});

const toPastureResponse = (ranch: RanchStore, pasture: StoredRecord<Pasture>) => ({
  ...pasture,
  ranch: { id: ranch.id },
  ranch_id: ranch.id,
  animal_count: 0,
  administratedBy: '',
});

export const pastureEndpoints = [
  defineGetEndpoint(
    '/common/pastures',
    { returnsWatermark: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch
        .changedSince('pasture', query.ModifiedOn)
        .map((pasture) => toPastureResponse(ranch, pasture)),
  ),
  definePostEndpoint('/common/pastures/add', { body: newPasture }, ({ ranch, body }) =>
    toPastureResponse(
      ranch,
      ranch.addOnce(
        'pasture',
        body.frontendBatchId,
        body,
        () => ranch.add('pasture', toPasture(body)),
        ({ id }) => ranch.update('pasture', id, toPasture(body)),
      ),
    ),
  ),
  definePostEndpoint(
    '/common/pastures/update',
    { body: z.strictObject({ id, ...pastureBody }) },
    ({ ranch, body }) =>
      toPastureResponse(
        ranch,
        ranch.update('pasture', ranch.getUndeleted('pasture', body.id).id, toPasture(body)),
      ),
  ),
  definePostEndpoint(
    '/common/pastures/remove',
    { body: z.strictObject({ id, pastureId: id }) },
    ({ ranch, body }) => {
      rejectIfAnimalsInside(ranch, (animal) => animal.pastureId === body.id);
      ranch.remove('pasture', body.id);
      return null;
    },
  ),
];
