import { z } from 'zod';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import { frontendBatchId, id, text, watermark } from '../http/valueSchemas';
import { rejectIfAnimalsInside } from '../ranch/animalRecords';

const group = { name: text.trim().min(1), description: text };

export const groupEndpoints = [
  defineGetEndpoint(
    '/common/cattle-groups',
    { returnsWatermark: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) => ranch.changedSince('group', query.ModifiedOn),
  ),
  definePostEndpoint(
    '/common/cattle-groups/add',
    { body: z.strictObject({ ...group, frontendBatchId: frontendBatchId.optional() }) },
    ({ ranch, body: { frontendBatchId, ...record } }) =>
      ranch.addOnce(
        'group',
        frontendBatchId,
        record,
        () => ranch.add('group', record),
        ({ id }) => ranch.update('group', id, record),
      ),
  ),
  definePostEndpoint(
    '/common/cattle-groups/edit',
    { body: z.strictObject({ id, ...group }) },
    ({ ranch, body: { id, ...record } }) =>
      ranch.update('group', ranch.getUndeleted('group', id).id, record),
  ),
  definePostEndpoint(
    '/common/cattle-groups/remove',
    { body: z.strictObject({ id, groupId: id }).refine(({ id, groupId }) => id === groupId) },
    ({ ranch, body: { id } }) => {
      rejectIfAnimalsInside(ranch, ({ cattleGroupIds }) => cattleGroupIds.includes(id));
      ranch.remove('group', id);
      return null;
    },
  ),
];
