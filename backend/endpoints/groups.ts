import { z } from 'zod';
import { get, post } from '../http/endpoint';
import { frontendBatchId, id, text, watermark } from '../http/values';
import { refuseIfUsed } from '../ranch/refuseIfUsed';

const group = { name: text.trim().min(1), description: text };

export const groupEndpoints = [
  get(
    '/common/cattle-groups',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) => ranch.changes('group', query.ModifiedOn),
  ),
  post(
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
  post(
    '/common/cattle-groups/edit',
    { body: z.strictObject({ id, ...group }) },
    ({ ranch, body: { id, ...record } }) =>
      ranch.change('group', ranch.present('group', id).id, record),
  ),
  post(
    '/common/cattle-groups/remove',
    { body: z.strictObject({ id, groupId: id }).refine(({ id, groupId }) => id === groupId) },
    ({ ranch, body: { id } }) => {
      refuseIfUsed(ranch, ({ cattleGroupIds }) => cattleGroupIds.includes(id));
      ranch.remove('group', id);
      return null;
    },
  ),
];
