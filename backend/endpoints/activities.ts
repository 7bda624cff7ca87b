import { z } from 'zod';
import type { ParsedActivity } from '../activities/activityKind';
import { ACTIVITY_KINDS } from '../activities/activityKinds';
import { toActivityRecord } from '../activities/activityRecord';
import { formActivityBody, parseFormActivity } from '../activities/formActivities';
import { recordActivity } from '../activities/recordActivity';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { formsOfRanch } from '../catalogue/forms';
import {
  changedRecordsPage,
  getEndpoint,
  postEndpoint,
  type RequestContext,
} from '../http/endpoint';
import { paging, watermark } from '../http/valueSchemas';

/** The answer to every activity: the ids of its records, in the order in which the phone named their subjects. */
const recorded = ({ ranch, user, timeZone }: RequestContext, activity: ParsedActivity) => {
  const {
    id: batchId,
    guid: batchName,
    activityIds,
  } = recordActivity(ranch, activity, user.id, timeZone);
  const { semenContainerId } = activity.subjects[0]?.values ?? {};
  const activites = activityIds.map((id) => ({
    id,
    activityBatchId: batchId,
    ...(activity.member === 'semenCollection' && { semenCollection: { semenContainerId } }),
  }));
  return { frontendBatchId: activity.frontendBatchId, batchId, batchName, activites };
};

export const activityEndpoints = [
  ...ACTIVITY_KINDS.map(({ path, body, performed }) =>
    postEndpoint(path, { body }, (call) => recorded(call, performed(call.body))),
  ),
  postEndpoint('/activities/perform', { body: formActivityBody }, (call) =>
    recorded(call, parseFormActivity(call.body, call.timeZone)),
  ),
  getEndpoint(
    '/activities',
    {
      now: true,
      query: z.strictObject({ ...paging, ModifiedOn: watermark.default(0) }),
    },
    (call) => {
      const { ranch, query } = call;
      const activities = changedRecordsPage('activity', call);
      return {
        activites: activities.map((activity) => toActivityRecord(ranch, activity)),
        total: ranch.count('activity', query.ModifiedOn),
      };
    },
  ),
  getEndpoint(
    '/common/Batch-Activiy',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch.changes('batch', query.ModifiedOn).map(({ activityIds, ...batch }) => batch),
  ),
  getEndpoint('/activities-types', {}, () => [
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
  getEndpoint('/form', { now: true }, ({ ranch }) => formsOfRanch(ranch)),
];
