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
  ...ACTIVITY_KINDS.map(({ path, body, parse: performed }) =>
    definePost(path, { body }, (call) => recorded(call, performed(call.body))),
  ),
  definePost('/activities/perform', { body: formActivityBody }, (call) =>
    recorded(call, parseFormActivity(call.body, call.timeZone)),
  ),
  defineGet(
    '/activities',
    {
      now: true,
      query: z.strictObject({ ...pagingFields, ModifiedOn: watermark.default(0) }),
    },
    (call) => {
      const { ranch, query } = call;
      const activities = changedRecordsPage('activity', call);
      return {
        activites: activities.map((activity) => toActivityResponse(ranch, activity)),
        total: ranch.count('activity', query.ModifiedOn),
      };
    },
  ),
  defineGet(
    '/common/Batch-Activiy',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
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
  defineGet('/form', { now: true }, ({ ranch }) => formsWithRanchLists(ranch)),
];
