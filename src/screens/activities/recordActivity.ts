import {
  type ActivityDescription,
  type ActivityTypeId,
  activitySavedMessageKey,
} from '@/constants/activities';
import { performActivities } from '@/core/activities/actions';
import type { AnyActivity } from '@/core/activities/mechanism/definition';
import { getActivityAlert, getActivityTracker } from '@/core/animals/actions';
import { clearSelection } from '@/core/animals/selection';
import { finishNotification } from '@/core/notifications/actions';
import { finishAlert, finishTracked } from '@/core/tasks/finish';
import { finishTask } from '@/core/tasks/records';
import { t } from '@/localization/i18n';
import { activityMixpanelEvent } from '@/services/analytics/events';
import type { Dispatch } from '@/store/store';
import type { ActivityParams } from '../routes';

/** What the catalogue of kinds knows of recording one. */
export interface ActivityRecorder<Saved> {
  /** Stores the activity and gives its rows. */
  save: (activity: Saved) => (dispatch: Dispatch) => Promise<readonly unknown[]>;
  /** Tells analytics. */
  tell: (activity: Saved) => void;
}

interface Recording<Saved extends AnyActivity> {
  kind: ActivityDescription;
  /** Announces it, where the kind has no words of its own. */
  message?: string;
  activity: Saved;
  recorder: ActivityRecorder<Saved>;
  /** Who opened the screen, and what waits there to be marked as done. */
  screenParams: Partial<ActivityParams>;
  /** What this kind does besides, once it is stored. */
  afterwards?: () => unknown;
}

const countOf = (activity: AnyActivity) =>
  'animals' in activity ? activity.animals.length : activity.pastures.length;

/**
 * The one way in which a screen records an activity. It fails only while nothing is stored: then the
 * form stays and can be tried again. What follows is logged when it fails, and never reopens the
 * form, or the same work would be recorded twice.
 */
export const recordActivity =
  <Saved extends AnyActivity>({
    kind,
    message,
    activity,
    recorder,
    screenParams: opener,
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
    } = opener;
    const count = countOf(activity);
    const steps = [
      opener.isDashboardAlert && calenderEntity && (() => finishAlert(calenderEntity)),
      opener.isActivityTracker &&
        currentActivity &&
        (() => finishTracked(selectedAnimals, currentActivity.sv_id as ActivityTypeId)),
      afterwards,
      opener.isDashboardAlert && (() => void dispatch(getActivityAlert()).catch(console.log)),
      opener.isActivityTracker && (() => void dispatch(getActivityTracker()).catch(console.log)),
      taskId && (() => finishTask(taskId)),
      notificationId && (() => finishNotification(notificationId)),
      () => activityMixpanelEvent(kind.analyticsName, count, 'animals' in activity),
      () => recorder.tell(activity),
      () => dispatch(clearSelection()),
    ];
    for (const step of steps) {
      try {
        if (step) await step();
      } catch (failure) {
        console.log(`${kind.route}: recorded, but what follows has failed`, failure);
      }
    }
    await dispatch(performActivities(message ?? t(activitySavedMessageKey(kind, count))));
  };
