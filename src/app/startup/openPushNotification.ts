import { morphStatus } from '@/constants/tasks';
import { ActivityTypeManager } from '@/core/activities/activityTypes';
import { isActivityPossible, isHighlightedAsIneligible } from '@/core/activities/animalEligibility';
import { filterAnimalsWithOpenTask } from '@/core/animals/animalsWithDueActivities';
import { hasLeftHerd } from '@/core/animals/animalTraits';
import { getAllAnimalsId } from '@/core/animals/findAnimals';
import { pullAnimals } from '@/core/animals/pull';
import { getForm } from '@/core/forms/readForm';
import {
  findNotificationByActivity,
  markNotificationRead,
} from '@/core/notifications/listAndMarkNotifications';
import { pullNotifications } from '@/core/notifications/pull';
import { pullTasks } from '@/core/tasks/pull';
import { t } from '@/localization/i18n';
import type { PushData } from '@/platform/pushNotifications';
import { openActivityForm, openScreenByName } from '@/screens/navigation';
import { isServerUrl } from '@/services/http/httpClient';
import type { Dispatch } from '@/store/store';
import { sync } from '@/sync/sync';
import { waitAtMost } from '@/utils/promises';

/** Value of `notificationTypeId` in push notifications that remind the user of an activity. */
const ACTIVITY_IS_DUE = 7;

/**
 * Time in milliseconds for which the app waits for new data from the server before it opens the
 * activity of a push notification.
 */
const PULL_TIMEOUT_MS = 5000;

/** Value of `type` in push notifications that only tell the app about new data on the server. */
const SYNC = 6;

interface Fields {
  type?: number;
  notificationTypeId?: number;
  /** The animals of the notification as JSON, with their server ids: `[{"Id": 12}, …]`. */
  dataList?: string;
  activityTypeId?: number;
  navigationRoute?: string;
  notificationParams?: object;
  jobId?: unknown;
  attachment?: { url?: string };
}

/**
 * Downloads new data, because the phone may not know the animals and the task of a push notification
 * yet. Returns whether the notifications are up to date. If the server does not respond in time, the
 * app uses the stored data.
 */
async function pullNewData(): Promise<boolean> {
  let hasNewNotifications = false;
  const pulls = [
    pullAnimals(),
    pullTasks(),
    pullNotifications().then(() => {
      hasNewNotifications = true;
    }),
  ];
  await waitAtMost(PULL_TIMEOUT_MS, Promise.all(pulls.map((pull) => pull.catch(console.log))));
  return hasNewNotifications;
}

async function startActivity({ dataList, activityTypeId }: Fields, dispatch: Dispatch) {
  const animalServerIds = new Set<number>(
    JSON.parse(dataList ?? '').map(({ Id }: { Id: number }) => +Id),
  );
  const hasNewNotifications = await pullNewData();
  const animals = await getAllAnimalsId(
    [...animalServerIds].map((animalId) => ({ animalId, animalLocalId: '' })),
  );
  const presentAnimals = animals.flatMap((animal) =>
    animal && !hasLeftHerd(animal) ? [animal] : [],
  );
  const activity = await ActivityTypeManager.byServerId(Number(activityTypeId));
  const say = (message: string) => {
    dispatch({ type: 'GET_PERFORM_ACTIVITY_SUCCESS', payload: message });
  };
  if (!activity || !animals.some(Boolean)) return;
  if (presentAnimals.length === 0) return say(t('ANIMALS_GONE'));
  const notification = await findNotificationByActivity(
    Number(activityTypeId),
    animalServerIds,
    presentAnimals,
  );
  const isCompleted = notification?.taskStatus === morphStatus.COMPLETED;
  // If no new notifications were downloaded, the completed one may belong to an earlier task.
  if (isCompleted && hasNewNotifications) return say(t('TASK_ALREADY_COMPLETED'));
  const notificationId = isCompleted ? undefined : notification?.sv_id;
  if (notificationId) await markNotificationRead(notificationId);
  // Without an open notification, another user may have recorded the activity in the meantime.
  const selectedAnimals = notificationId
    ? (await filterAnimalsWithOpenTask(notificationId, presentAnimals)).filter((animal) =>
        isActivityPossible(animal, activity.sv_id),
      )
    : presentAnimals.filter((animal) => !isHighlightedAsIneligible(animal, activity.sv_id));
  if (selectedAnimals.length === 0) return say(t('TASK_ALREADY_COMPLETED'));
  if (activity.formKey) dispatch(getForm(activity.formKey)).catch(console.log);
  const animalIds = selectedAnimals.map(({ sv_id }) => sv_id);
  openActivityForm(activity, { animalIds, selectedAnimals, activity, notificationId });
}

/**
 * Opens the screen for a push notification that the user has tapped. If the notification only
 * reports new data on the server, starts a sync instead.
 */
export async function openPushNotification(data: PushData, dispatch: Dispatch): Promise<void> {
  const fields = data as Fields;
  if (fields.type === SYNC) return sync(dispatch, false);
  if (fields.notificationTypeId === ACTIVITY_IS_DUE) return startActivity(fields, dispatch);
  const { notificationParams, jobId, attachment, navigationRoute } = fields;
  const { url: attachmentUrl, ...params } = {
    ...notificationParams,
    jobId,
    ...attachment,
  } as { url?: string };
  openScreenByName(navigationRoute, {
    ...params,
    attachmentUrl: isServerUrl(attachmentUrl) ? attachmentUrl : undefined,
  });
}
