import { ActivityTypeManager } from '@/core/activities/activityTypes';
import { isGone } from '@/core/animals/animalTraits';
import { getAllAnimalsId } from '@/core/animals/find';
import { pullAnimals } from '@/core/animals/pull';
import { getForm } from '@/core/forms/actions';
import { findNotification, readNotification } from '@/core/notifications/actions';
import { pullNotifications } from '@/core/notifications/pull';
import { pullTasks } from '@/core/tasks/pull';
import type { PushData } from '@/platform/pushNotifications';
import { openActivityForm, openScreen } from '@/screens/navigation';
import { isServerUrl } from '@/services/http/client';
import type { Dispatch } from '@/store/store';
import { sync } from '@/sync/sync';
import { waitWithTimeout } from '@/utils/waitWithTimeout';

/** The kind of push that asks for an activity on some animals. */
const ACTIVITY_IS_DUE = 7;

/** How long anybody waits for what a push is about. */
const NEWS_MS = 5000;

/** The type that only says: there is something new. */
const SYNC = 6;

interface Fields {
  type?: number;
  notificationTypeId?: number;
  /** A JSON text: `[{"Id": 12}, …]`. */
  dataList?: string;
  activityTypeId?: number;
  navigationRoute?: string;
  notificationParams?: object;
  jobId?: unknown;
  attachment?: { url?: string };
}

async function startActivity({ dataList, activityTypeId }: Fields, dispatch: Dispatch) {
  const named = new Set<number>(JSON.parse(dataList ?? '').map(({ Id }: { Id: number }) => +Id));
  dispatch({ type: 'ASSERT_FILTERS', payload: {} });
  // All of it may be new; what is on the phone does when the back end does not say in time.
  const news = [pullAnimals(), pullTasks(), pullNotifications()];
  await waitWithTimeout(NEWS_MS, Promise.all(news.map((pull) => pull.catch(console.log))));
  const found = await getAllAnimalsId(
    [...named].map((animalId) => ({ animalId, animalLocalId: '' })),
  );
  const selectedAnimals = found.flatMap((animal) => (animal && !isGone(animal) ? [animal] : []));
  const animalIds = selectedAnimals.map(({ sv_id }) => sv_id);
  const activity = await ActivityTypeManager.byServerId(Number(activityTypeId));
  if (!activity || selectedAnimals.length === 0) return;
  if (activity.formKey) dispatch(getForm(activity.formKey)).catch(console.log);
  const notificationId = await findNotification(Number(activityTypeId), named);
  if (notificationId) await readNotification(notificationId);
  openActivityForm(activity, { animalIds, selectedAnimals, activity, notificationId });
}

/** Opens what a tapped push is about. */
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
