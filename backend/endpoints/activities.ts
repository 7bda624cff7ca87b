import { z } from 'zod';
import { activityRecord } from '../activities/activityRecord';
import { formBody, performedForm } from '../activities/filledForms';
import { FIXED_KINDS } from '../activities/fixedKinds';
import type { Performed } from '../activities/kind';
import { perform } from '../activities/perform';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { formsOf } from '../catalogue/forms';
import { type Call, get, pageOf, post } from '../http/endpoint';
import { paging, watermark } from '../http/values';

/** The answer to every activity: the ids of its records, in the order in which the phone named their subjects. */
const recorded = ({ ranch, user, timeZone }: Call, activity: Performed) => {
  const { id: batchId, guid: batchName, activityIds } = perform(ranch, activity, user.id, timeZone);
  const { semenContainerId } = activity.subjects[0]?.values ?? {};
  const activites = activityIds.map((id) => ({
    id,
    activityBatchId: batchId,
    ...(activity.member === 'semenCollection' && { semenCollection: { semenContainerId } }),
  }));
  return { frontendBatchId: activity.frontendBatchId, batchId, batchName, activites };
};

export const activityEndpoints = [
  ...FIXED_KINDS.map(({ path, body, performed }) =>
    post(path, { body }, (call) => recorded(call, performed(call.body))),
  ),
  post('/activities/perform', { body: formBody }, (call) =>
    recorded(call, performedForm(call.body, call.timeZone)),
  ),
  get(
    '/activities',
    {
      now: true,
      query: z.strictObject({ ...paging, ModifiedOn: watermark.default(0) }),
    },
    (call) => {
      const { ranch, query } = call;
      const activities = pageOf('activity', call);
      return {
        activites: activities.map((activity) => activityRecord(ranch, activity)),
        total: ranch.count('activity', query.ModifiedOn),
      };
    },
  ),
  get(
    '/common/Batch-Activiy',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch.changes('batch', query.ModifiedOn).map(({ activityIds, ...batch }) => batch),
  ),
  get('/activities-types', {}, () => [
    {
      activityTypes: ACTIVITY_TYPES.map(({ id, name, activityKey, form, card }) => ({
        id,
        name,
        activityKey,
        dynamicFormDataKey: form ?? '',
        isHidden: false,
        isNew: id >= 22,
        smartCard: card,
        svgIcon: activityKey,
      })),
    },
  ]),
  get('/form', { now: true }, ({ ranch }) => formsOf(ranch)),
];
