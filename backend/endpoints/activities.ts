import { z } from 'zod';
import { ACTIVITY_KINDS } from '../activities/activityKinds';
import { toActivityResponse } from '../activities/activityResponse';
import type { ParsedActivity } from '../activities/defineActivityKind';
import { formActivityBody, parseFormActivity } from '../activities/formActivities';
import { recordActivity } from '../activities/recordActivity';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { formsWithRanchLists } from '../catalogue/forms';
import { changedRecordsPage, defineGet, definePost, type RequestContext } from '../http/endpoint';
import { pagingFields, watermark } from '../http/valueSchemas';

/**
 * Records an activity. Returns the ids of the activity records, in the order of the animals or
 * pastures in the request.
 */
const recordAndRespond = (request: RequestContext, activity: ParsedActivity) => {
  const { ranch, user } = request;
  const {
    id: batchId,
    guid: batchName,
    activityIds,
  } = recordActivity(ranch, activity, user.id, request);
  const { semenContainerId } = activity.activityEntries[0]?.values ?? {};
  const activites = activityIds.map((id) => ({
    id,
    activityBatchId: batchId,
    ...(activity.responseKey === 'semenCollection' && { semenCollection: { semenContainerId } }),
  }));
  return { frontendBatchId: activity.frontendBatchId, batchId, batchName, activites };
};

export const activityEndpoints = [
  ...ACTIVITY_KINDS.map(({ path, body, parse }) =>
    definePost(path, { body }, (request) => recordAndRespond(request, parse(request.body))),
  ),
  definePost('/activities/perform', { body: formActivityBody }, (request) =>
    recordAndRespond(request, parseFormActivity(request.body, request.timeZone)),
  ),
  defineGet(
    '/activities',
    {
      returnsWatermark: true,
      query: z.strictObject({ ...pagingFields, ModifiedOn: watermark.default(0) }),
    },
    (request) => {
      const { ranch, query } = request;
      const activities = changedRecordsPage('activity', request);
      return {
        activites: activities.map((activity) => toActivityResponse(ranch, activity)),
        total: ranch.count('activity', query.ModifiedOn),
      };
    },
  ),
  defineGet(
    '/common/Batch-Activiy',
    { returnsWatermark: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch.changedSince('batch', query.ModifiedOn).map(({ activityIds, ...batch }) => batch),
  ),
  defineGet('/activities-types', {}, () => [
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
  defineGet('/form', { returnsWatermark: true }, ({ ranch }) => formsWithRanchLists(ranch)),
];
