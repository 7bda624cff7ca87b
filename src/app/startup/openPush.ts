import { ActivityTypeManager } from '@/core/activities/activityTypes';
import { pullAnimals } from '@/core/animals/pull';
import { AnimalManager } from '@/core/animals/table';
import { getForm } from '@/core/forms/actions';
import type { PushData } from '@/platform/push';
import { openScreen } from '@/screens/navigation';
import type { Dispatch } from '@/store/store';

/** The kind of push that asks for an activity on some animals. */
const ACTIVITY_IS_DUE = 7;

interface Fields {
  notificationTypeId?: number;
  /** A JSON text: `[{"Id": 12}, …]`. */
  dataList?: string;
  activityTypeId?: number;
  navigationRoute?: string;
  notificationParams?: object;
  jobId?: unknown;
  attachment?: { url?: string };
}

async function openActivity({ dataList, activityTypeId }: Fields, dispatch: Dispatch) {
  const animalIds = JSON.parse(dataList ?? '').map(({ Id }: { Id: number }) => Number(Id));
  dispatch({ type: 'ASSERT_FILTERS', payload: {} });
  dispatch({ type: 'RESET_ANIMALS_LIST' });
  // The animals may be new; what is on the phone does when the back end cannot be asked.
  await pullAnimals().catch(console.log);
  const selectedAnimals = await AnimalManager.byServerIds(animalIds);
  const activity = await ActivityTypeManager.byServerId(Number(activityTypeId));
  if (!activity || selectedAnimals.length === 0) return;
  if (activity.formKey) dispatch(getForm(activity.formKey)).catch(console.log);
  openScreen(activity.activityKey, { animalIds, selectedAnimals, activity });
}

/** Opens what a tapped push is about. */
export async function openPush(data: PushData, dispatch: Dispatch): Promise<void> {
  const fields = data as Fields;
  if (fields.notificationTypeId === ACTIVITY_IS_DUE) return openActivity(fields, dispatch);
  const { notificationParams, jobId, attachment, navigationRoute } = fields;
  const { url: attachmentUrl, ...params } = {
    ...notificationParams,
    jobId,
    ...attachment,
  } as { url?: string };
  openScreen(navigationRoute, { ...params, attachmentUrl });
}
