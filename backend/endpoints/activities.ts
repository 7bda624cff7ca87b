import { z } from 'zod';
import { toActivityResponse } from '../activities/activityResponse';
import type { ParsedActivity } from '../activities/defineActivityKind';
import { ACTIVITY_KINDS_WITH_OWN_ENDPOINT } from '../activities/kindsWithOwnEndpoint';
import { formActivityBodySchema, parseFormActivity } from '../activities/parseFormActivity';
import { recordActivity } from '../activities/recordActivity';
import { createFormsWithRanchLists } from '../catalogue/activityForms';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import {
  defineGetEndpoint,
  definePostEndpoint,
  findChangedRecordsPage,
  type RequestContext,
} from '../http/defineEndpoint';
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
  ...ACTIVITY_KINDS_WITH_OWN_ENDPOINT.map(({ path, body, parse }) =>
    definePostEndpoint(path, { body }, (request) => recordAndRespond(request, parse(request.body))),
  ),
  definePostEndpoint('/activities/perform', { body: formActivityBodySchema }, (request) =>
    recordAndRespond(request, parseFormActivity(request.body, request.timeZone)),
  ),
  defineGetEndpoint(
    '/activities',
    {
      returnsWatermark: true,
      query: z.strictObject({ ...pagingFields, ModifiedOn: watermark.default(0) }),
    },
    (request) => {
      const { ranch, query } = request;
      const activities = findChangedRecordsPage('activity', request);
      return {
        activites: activities.map((activity) => toActivityResponse(ranch, activity)),
        total: ranch.count('activity', query.ModifiedOn),
      };
    },
  ),
  defineGetEndpoint(
    '/common/Batch-Activiy',
    { returnsWatermark: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch.changedSince('batch', query.ModifiedOn).map(({ activityIds, ...batch }) => batch),
  ),
  defineGetEndpoint('/activities-types', {}, () => [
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
  defineGetEndpoint('/form', { returnsWatermark: true }, ({ ranch }) =>
    createFormsWithRanchLists(ranch),
  ),
];
