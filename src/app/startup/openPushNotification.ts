import { ActivityTypeManager } from '@/core/activities/activityTypes';
import { hasLeftHerd } from '@/core/animals/animalTraits';
import { getAllAnimalsId } from '@/core/animals/findAnimals';
import { pullAnimals } from '@/core/animals/pull';
import { getForm } from '@/core/forms/actions';
import { findNotificationId, markNotificationRead } from '@/core/notifications/actions';
import { pullNotifications } from '@/core/notifications/pull';
import { pullTasks } from '@/core/tasks/pull';
import type { PushData } from '@/platform/pushNotifications';
import { openActivityForm, openScreen } from '@/screens/navigation';
import { isServerUrl } from '@/services/http/client';
import type { Dispatch } from '@/store/store';
import { sync } from '@/sync/sync';
import { waitWithTimeout } from '@/utils/waitWithTimeout';

/** `notificationTypeId` of notifications that ask the user to record an activity. */
const ACTIVITY_IS_DUE = 7;

/** Longest time to wait for new data before the activity opens. */
const PULL_TIMEOUT_MS = 5000;

/** `type` of notifications that only report new data on the server. */
const SYNC = 6;

interface Fields {
  type?: number;
  notificationTypeId?: number;
  /** The animals as a JSON text: `[{"Id": 12}, …]`. */
  dataList?: string;
  activityTypeId?: number;
  navigationRoute?: string;
  notificationParams?: object;
  jobId?: unknown;
  attachment?: { url?: string };
}

async function startActivity({ dataList, activityTypeId }: Fields, dispatch: Dispatch) {
  const animalServerIds = new Set<number>(
    JSON.parse(dataList ?? '').map(({ Id }: { Id: number }) => +Id),
  );
  dispatch({ type: 'ASSERT_FILTERS', payload: {} });
  // The animals, the task and the notification may be new. If the server does not respond in time,
  // the stored data is used.
  const pulls = [pullAnimals(), pullTasks(), pullNotifications()];
  await waitWithTimeout(PULL_TIMEOUT_MS, Promise.all(pulls.map((pull) => pull.catch(console.log))));
  const animals = await getAllAnimalsId(
    [...animalServerIds].map((animalId) => ({ animalId, animalLocalId: '' })),
  );
  const selectedAnimals = animals.flatMap((animal) =>
    animal && !hasLeftHerd(animal) ? [animal] : [],
  );
  const animalIds = selectedAnimals.map(({ sv_id }) => sv_id);
  const activity = await ActivityTypeManager.byServerId(Number(activityTypeId));
  if (!activity || selectedAnimals.length === 0) return;
  if (activity.formKey) dispatch(getForm(activity.formKey)).catch(console.log);
  const notificationId = await findNotificationId(Number(activityTypeId), animalServerIds);
  if (notificationId) await markNotificationRead(notificationId);
  openActivityForm(activity, { animalIds, selectedAnimals, activity, notificationId });
}

/**
 * Opens the screen that belongs to a push notification, or starts a sync if the notification only
 * reports new data.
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
  openScreen(navigationRoute, {
    ...params,
    attachmentUrl: isServerUrl(attachmentUrl) ? attachmentUrl : undefined,
  });
}
