import { z } from 'zod';
import { getEndpoint, postEndpoint } from '../http/endpoint';
import { frontendBatchId, id, text, watermark } from '../http/valueSchemas';
import { rejectIfOccupied } from '../ranch/rejectIfOccupied';

const group = { name: text.trim().min(1), description: text };

export const groupEndpoints = [
  getEndpoint(
    '/common/cattle-groups',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) => ranch.changes('group', query.ModifiedOn),
  ),
  postEndpoint(
    '/common/cattle-groups/add',
    { body: z.strictObject({ ...group, frontendBatchId: frontendBatchId.optional() }) },
    ({ ranch, body: { frontendBatchId, ...record } }) =>
      ranch.once(
        'group',
        frontendBatchId,
        record,
        () => ranch.add('group', record),
        ({ id }) => ranch.change('group', id, record),
      ),
  ),
  postEndpoint(
    '/common/cattle-groups/edit',
    { body: z.strictObject({ id, ...group }) },
    ({ ranch, body: { id, ...record } }) =>
      ranch.change('group', ranch.present('group', id).id, record),
  ),
  postEndpoint(
    '/common/cattle-groups/remove',
    { body: z.strictObject({ id, groupId: id }).refine(({ id, groupId }) => id === groupId) },
    ({ ranch, body: { id } }) => {
      rejectIfOccupied(ranch, ({ cattleGroupIds }) => cattleGroupIds.includes(id));
      ranch.remove('group', id);
      return null;
    },
  ),
];
