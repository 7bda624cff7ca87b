import { useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { MessageSheet } from '@/components/sheets/MessageSheet';
import { afterSheetClosed } from '@/components/sheets/sheetQueue';
import { findObjection, isSudden, type Objection } from '@/core/activities/eligibility';
import { getForm } from '@/core/forms/actions';
import type { Alert } from '@/core/tasks/finish';
import { useTranslate } from '@/localization/i18n';
import { useList } from '@/store/hooks';
import type { ActivityType, Animal } from '@/store/rows';
import { useAppDispatch } from '@/store/store';
import { openActivityForm, openRoute } from './navigation';
import type { ActivityParams } from './routes';

interface ActivityStart {
  activity: ActivityType;
  animals: Animal[];
  /** Puts it into the scheduler instead of recording it now; left open, it is asked. */
  schedule?: boolean | 'ask';
  /** Who starts it. */
  screenParams?: Partial<ActivityParams>;
}

/**
 * From chosen animals to the screen of an activity: what speaks against it is said first, as a
 * question where one may go on all the same.
 *
 * `const { start, sheets } = useStartActivity()`, `start({ activity, animals })`, `{sheets}`
 */
export function useStartActivity(backLabel: string) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const taskTypes = useList('TaskType');
  const [objection, setObjection] = useState<Objection & { start: ActivityStart }>();
  /** Waits for "now" or "later", with a warning that follows the answer. */
  const [asked, setAsked] = useState<{ start: ActivityStart; warning?: Objection }>();
  const forget = () => setObjection(undefined);

  const plan = ({ activity, animals }: ActivityStart) => {
    const type = taskTypes.find(({ description }) => description === String(activity.sv_id));
    openRoute('CreateEvent', {
      event: {
        taskTypeId: type?.sv_id || null,
        children: animals.map(({ sv_id }) => ({ entityName: 'Cattle', entityId: sv_id })),
      } as never,
      fromScheduler: true,
    });
  };

  const open = (start: ActivityStart) => {
    const { activity, animals, screenParams: opener } = start;
    if (start.schedule) {
      // A plan names its animals by the back end's numbers.
      const waiting = animals.filter(({ sv_id }) => sv_id === 0);
      if (waiting.length === 0) return plan(start);
      const tags = waiting.map(({ visualId }) => visualId).join(', ');
      const known = animals.filter(({ sv_id }) => sv_id !== 0);
      return setObjection({
        kind: 'warning',
        text: t('ANIMALS_PLANNED_AFTER_SYNC').replace('$', () => tags),
        start: { ...start, animals: known },
      });
    }
    if (activity.formKey) dispatch(getForm(activity.formKey)).catch(console.log);
    openActivityForm(activity, {
      ...opener,
      selectedAnimals: animals,
      animalIds: animals.map(({ sv_id }) => sv_id),
      activity,
      currentActivity: activity,
    });
  };

  const answer = (later: boolean) => {
    if (!asked) return;
    const start = { ...asked.start, later };
    if (asked.warning) setObjection({ ...asked.warning, start });
    else open(start);
  };

  const start = async (start: ActivityStart) => {
    const against = await findObjection(start.activity.sv_id, start.animals, t);
    if (start.schedule === 'ask' && !against && isSudden(start.activity.sv_id))
      open({ ...start, schedule: false });
    else if (start.schedule === 'ask' && against?.kind !== 'refusal')
      setAsked({ start, warning: against });
    else if (against) setObjection({ ...against, start });
    else open(start);
  };

  return {
    start,
    /** For what the calendar asks of an animal: recording it ends that. */
    startFromAlert: (animal: Animal, activity: ActivityType) =>
      start({
        activity,
        animals: [animal],
        screenParams: {
          isDashboardAlert: true,
          calenderEntity: {
            animalId: animal.sv_id,
            activityId: activity.sv_id as Alert['activityId'],
          },
        },
      }),
    sheets: (
      <>
        <ConfirmSheet
          open={asked !== undefined}
          onClose={() => setAsked(undefined)}
          warningIcon
          title={t('PERFORM_ACTIVITY')}
          message={t('PERFORM_ACTIVITY_MESSAGE')}
          confirmLabel={t('PERFORM_NOW')}
          cancelLabel={t('SCHEDULE_FOR_LATER')}
          onConfirm={() => answer(false)}
          onCancel={() => {
            afterSheetClosed(() => answer(true));
            setAsked(undefined);
          }}
        />
        <ConfirmSheet
          open={objection?.kind === 'warning'}
          onClose={forget}
          warningIcon
          title={t('WARNING')}
          message={objection?.text}
          confirmLabel={t('CONTINUE')}
          cancelLabel={backLabel}
          onConfirm={() => objection && open(objection.start)}
        />
        <MessageSheet
          open={objection?.kind === 'refusal'}
          onClose={forget}
          text={objection?.text ?? ''}
          button={backLabel}
        />
      </>
    ),
  };
}
