import { useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { MessageSheet } from '@/components/sheets/MessageSheet';
import { runAfterSheetClosed } from '@/components/sheets/sheetQueue';
import {
  findIneligibilityReason,
  type IneligibilityReason,
  leaveOutImpossible,
  skipsPlanningQuestion,
} from '@/core/activities/animalEligibility';
import { getForm } from '@/core/forms/readForm';
import type { ActivityAlertOfAnimal } from '@/core/tasks/completeOrIgnoreTasksOfAnimals';
import { useTranslate } from '@/localization/i18n';
import { useChoiceList } from '@/store/ranchDataHooks';
import type { ActivityType, Animal } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { openActivityForm, openRoute } from './navigation';
import type { ActivityParams } from './routes';

interface ActivityStart {
  activity: ActivityType;
  animals: Animal[];
  /**
   * `true` schedules the activity for later instead of recording it now; `'ask'` lets the user
   * decide.
   */
  schedule?: boolean | 'ask';
  /** Additional parameters for the screen that records the activity. */
  screenParams?: Partial<ActivityParams>;
}

/**
 * Opens the screen of an activity for the selected animals. If the activity doesn't fit the
 * animals, a sheet first shows a warning, which the user can ignore, or an error.
 *
 * `const { start, sheets } = useStartActivity(backLabel)`, `start({ activity, animals })`,
 * `{sheets}`
 *
 * `onRefused` is called after the user has pressed the button below an error.
 */
export function useStartActivity(backLabel: string, onRefused?: () => void) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const taskTypes = useChoiceList('TaskType');
  const [objection, setObjection] = useState<IneligibilityReason & { start: ActivityStart }>();
  /**
   * Set while the app asks whether to record the activity now or to schedule it. `warning` says
   * that the activity doesn't fit the animals. It is shown after the user has answered.
   */
  const [question, setQuestion] = useState<{
    start: ActivityStart;
    warning?: IneligibilityReason;
  }>();
  const closeObjection = () => setObjection(undefined);

  const openTaskForm = ({ activity, animals }: ActivityStart) => {
    const type = taskTypes.find(({ description }) => description === String(activity.sv_id));
    openRoute('CreateEvent', {
      event: {
        taskTypeId: type?.sv_id || null,
        children: animals.map(({ sv_id }) => ({ entityName: 'Cattle', entityId: sv_id })),
      } as never,
      fromScheduler: true,
    });
  };

  const openScreen = (start: ActivityStart) => {
    const { activity, animals, screenParams } = start;
    if (start.schedule) {
      // Tasks refer to animals by server id, so animals that were not sent to the server yet are
      // left out.
      const unsent = animals.filter(({ sv_id }) => sv_id === 0);
      if (unsent.length === 0) return openTaskForm(start);
      const tags = unsent.map(({ visualId }) => visualId).join(', ');
      const sent = animals.filter(({ sv_id }) => sv_id !== 0);
      return setObjection({
        kind: 'warning',
        text: t('ANIMALS_PLANNED_AFTER_SYNC').replace('$', () => tags),
        start: { ...start, animals: sent },
      });
    }
    if (activity.formKey) dispatch(getForm(activity.formKey)).catch(console.log);
    openActivityForm(activity, {
      ...screenParams,
      selectedAnimals: animals,
      animalIds: animals.map(({ sv_id }) => sv_id),
      activity,
      currentActivity: activity,
    });
  };

  const answer = (schedule: boolean) => {
    if (!question) return;
    const start = { ...question.start, schedule };
    if (question.warning) setObjection({ ...question.warning, start });
    else openScreen(start);
  };

  const start = async ({ activity, animals, ...options }: ActivityStart) => {
    const foundObjection = await findIneligibilityReason(activity.sv_id, animals, t);
    const start = { ...options, activity, animals: leaveOutImpossible(animals, activity.sv_id) };
    if (start.schedule === 'ask' && !foundObjection && skipsPlanningQuestion(start.activity.sv_id))
      openScreen({ ...start, schedule: false });
    else if (start.schedule === 'ask' && foundObjection?.kind !== 'refusal')
      setQuestion({ start, warning: foundObjection });
    else if (foundObjection) setObjection({ ...foundObjection, start });
    else openScreen(start);
  };

  return {
    start,
    /** Starts the activity that an alert asks for. Recording the activity completes the alert. */
    startFromAlert: (animal: Animal, activity: ActivityType) =>
      start({
        activity,
        animals: [animal],
        screenParams: {
          isDashboardAlert: true,
          calenderEntity: {
            animalId: animal.sv_id,
            activityId: activity.sv_id as ActivityAlertOfAnimal['activityId'],
          },
        },
      }),
    sheets: (
      <>
        <ConfirmSheet
          open={question !== undefined}
          onClose={() => setQuestion(undefined)}
          warningIcon
          title={t('PERFORM_ACTIVITY')}
          message={t('PERFORM_ACTIVITY_MESSAGE')}
          confirmLabel={t('PERFORM_NOW')}
          cancelLabel={t('SCHEDULE_FOR_LATER')}
          onConfirm={() => answer(false)}
          onCancel={() => {
            runAfterSheetClosed(() => answer(true));
            setQuestion(undefined);
          }}
        />
        <ConfirmSheet
          open={objection?.kind === 'warning'}
          onClose={closeObjection}
          warningIcon
          title={t('WARNING')}
          message={objection?.text}
          confirmLabel={t('CONTINUE')}
          cancelLabel={backLabel}
          onConfirm={() => objection && openScreen(objection.start)}
        />
        <MessageSheet
          open={objection?.kind === 'refusal'}
          onClose={(by) => {
            if (by === 'button' && onRefused) runAfterSheetClosed(onRefused);
            closeObjection();
          }}
          text={objection?.text ?? ''}
          button={backLabel}
        />
      </>
    ),
  };
}
