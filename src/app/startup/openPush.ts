import { ActivityTypeManager } from '@/core/activities/activityTypes';
import { isGone } from '@/core/animals/facts';
import { getAllAnimalsId } from '@/core/animals/find';
import { pullAnimals } from '@/core/animals/pull';
import { getForm } from '@/core/forms/actions';
import { notificationAbout, readNotification } from '@/core/notifications/actions';
import { pullNotifications } from '@/core/notifications/pull';
import { pullTasks } from '@/core/tasks/pull';
import type { PushData } from '@/platform/push';
import { openActivityForm, openScreen } from '@/screens/navigation';
import { isFromBackEnd } from '@/services/http/client';
import type { Dispatch } from '@/store/store';
import { sync } from '@/sync/sync';
import { waitAtMost } from '@/utils/waitAtMost';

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
  await waitAtMost(NEWS_MS, Promise.all(news.map((pull) => pull.catch(console.log))));
  const found = await getAllAnimalsId(
    [...named].map((animalId) => ({ animalId, animalLocalId: '' })),
  );
  const selectedAnimals = found.flatMap((animal) => (animal && !isGone(animal) ? [animal] : []));
  const animalIds = selectedAnimals.map(({ sv_id }) => sv_id);
  const activity = await ActivityTypeManager.byServerId(Number(activityTypeId));
  if (!activity || selectedAnimals.length === 0) return;
  if (activity.formKey) dispatch(getForm(activity.formKey)).catch(console.log);
  const notificationId = await notificationAbout(Number(activityTypeId), named);
  if (notificationId) await readNotification(notificationId);
  openActivityForm(activity, { animalIds, selectedAnimals, activity, notificationId });
}

/** Opens what a tapped push is about. */
export async function openPush(data: PushData, dispatch: Dispatch): Promise<void> {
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
    attachmentUrl: isFromBackEnd(attachmentUrl) ? attachmentUrl : undefined,
  });
}
