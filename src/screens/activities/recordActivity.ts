import {
  type ActivityDescription,
  type ActivityKind,
  type ActivityTypeId,
  getActivitySavedMessageKey,
} from '@/constants/activityKinds';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import type { AnyActivity } from '@/core/activities/mechanism/activityKindDefinition';
import { syncedActivityKindsByName } from '@/core/activities/syncedActivityKinds';
import { clearAnimalSelection } from '@/core/animals/animalSelection';
import { getActivityAlert, getActivityTracker } from '@/core/dashboard/reloadDashboardFromDatabase';
import { completeNotification } from '@/core/notifications/listAndMarkNotifications';
import {
  completeActivityAlert,
  completeActivityTasksOfAnimals,
} from '@/core/tasks/completeOrIgnoreTasksOfAnimals';
import { completeTask } from '@/core/tasks/storedTasks';
import { t } from '@/localization/i18n';
import { activityMixpanelEvent } from '@/services/analytics/sendFeatureUsageEvents';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { createAsyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';
import type { ActivityParams } from '../routes';

/** Shows a message that an activity was saved. */
const performActivities = createAsyncAction(
  'GET_PERFORM_ACTIVITY',
  async (message: string) => message,
  {
    success: (message) => message,
  },
);

/** The functions that store one kind of activity and report it to analytics. */
export interface ActivityRecorder<Saved> {
  /** Stores the activity in the local database and returns the new rows. */
  save: (activity: Saved) => (dispatch: Dispatch) => Promise<readonly unknown[]>;
  /** Reports the activity to analytics. */
  tell: (activity: Saved) => void;
}

interface Recording<Saved extends AnyActivity> {
  kind: ActivityDescription;
  /** The success message; without it, a general one is shown. */
  message?: string;
  activity: Saved;
  recorder: ActivityRecorder<Saved>;
  /**
   * The parameters of the activity's screen. They contain the alert, task or notification that the
   * activity completes.
   */
  screenParams: Partial<ActivityParams>;
  /** Called after the activity was stored. */
  afterwards?: () => unknown;
}

/**
 * Returns the functions that store a kind of activity and report it to analytics. The cast is
 * necessary because TypeScript can't infer the type of the activity from its kind.
 */
export function getActivityRecorder<Saved extends AnyActivity>(
  kind: ActivityKind,
): ActivityRecorder<Saved> {
  const { save, tell } = syncedActivityKindsByName[kind];
  return { save, tell } as unknown as ActivityRecorder<Saved>;
}

const countSubjects = (activity: AnyActivity) =>
  'animals' in activity ? activity.animals.length : activity.pastures.length;

/**
 * Stores an activity, completes its alert, task or notification, and shows a success message.
 *
 * Throws only if nothing was stored, so that the user can try again. Errors after that are only
 * logged, because a second attempt would store the activity twice.
 */
export const recordActivity =
  <Saved extends AnyActivity>({
    kind,
    message,
    activity,
    recorder,
    screenParams,
    afterwards,
  }: Recording<Saved>) =>
  async (dispatch: Dispatch): Promise<void> => {
    const rows = await dispatch(recorder.save(activity));
    if (rows.length === 0) throw new Error(t('NOT_SAVED'));

    const {
      calenderEntity,
      currentActivity,
      selectedAnimals = [],
      taskId,
      notificationId,
    } = screenParams;
    const count = countSubjects(activity);
    const steps = [
      screenParams.isDashboardAlert &&
        calenderEntity &&
        (() => completeActivityAlert(calenderEntity)),
      screenParams.isActivityTracker &&
        currentActivity &&
        (() =>
          completeActivityTasksOfAnimals(selectedAnimals, currentActivity.sv_id as ActivityTypeId)),
      afterwards,
      screenParams.isDashboardAlert && (() => void dispatch(getActivityAlert()).catch(console.log)),
      screenParams.isActivityTracker &&
        (() => void dispatch(getActivityTracker()).catch(console.log)),
      taskId &&
        (async () => {
          await completeTask(taskId);
          getOffBoarding(OFFBOARDING_EVENT_INFO.calendar_event.event_mark_as_done_click);
        }),
      notificationId && (() => completeNotification(notificationId, selectedAnimals)),
      () => activityMixpanelEvent(kind.analyticsName, count, 'animals' in activity),
      () => recorder.tell(activity),
      () => dispatch(clearAnimalSelection()),
    ];
    for (const step of steps) {
      try {
        if (step) await step();
      } catch (failure) {
        console.log(`${kind.route}: a step after storing the activity failed`, failure);
      }
    }
    await dispatch(performActivities(message ?? t(getActivitySavedMessageKey(kind, count))));
  };
