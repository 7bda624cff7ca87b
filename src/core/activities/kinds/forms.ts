import { PROMOTE_TO_REPLACEMENT_HEIFER } from '@/constants/ids';
import * as tables from '@/database/tables/activities';
import { instant } from '../mechanism/dates';
import {
  type FormActivity,
  type FormRequest,
  formKind,
  type PulledForm,
} from '../mechanism/formKind';
import { promotedTo } from './promotions';

/** The kinds that are nothing but a form of the back end's, by the two ways in which most travel. */

const usual: FormRequest = {
  lists: 'split',
  sendsLocalDate: true,
  adds: ['saved', 'localDate', 'type'],
};

const whole: FormRequest = {
  lists: 'whole',
  sendsUnanswered: true,
  sendsLocalDate: true,
  adds: ['saved', 'date', 'type'],
};

export const recordHeat = formKind({
  name: 'recordHeat',
  table: tables.recordHeat,
  pulled: 'recordHeatResponse',
  lists: 'split',
  adds: ['saved', 'type', 'date'],
});

export const withdrawal = formKind({
  name: 'withdrawal',
  table: tables.withdrawal,
  pulled: 'withdrawalResponse',
  lists: 'split',
  adds: ['saved', 'type'],
});

export const breedingSoundnessExam = formKind({
  name: 'breedingSoundnessExam',
  table: tables.breedingSoundnessExams,
  pulled: 'breedingSoundnessExam',
  lists: 'whole',
  adds: ['date', 'saved', 'date', 'type'],
});

export const milkingSession = formKind({
  name: 'milkingSession',
  table: tables.milkingSession,
  pulled: 'milkingSession',
  ...usual,
});

export const vaccination = formKind({
  name: 'vaccination',
  table: tables.vaccination,
  pulled: 'vaccination',
  ...usual,
});

export const bodyConditionScore = formKind({
  name: 'bodyConditionScore',
  table: tables.bodyConditionScore,
  pulled: 'bodyConditionScore',
  ...usual,
});

export const milkEvaluation = formKind({
  name: 'milkEvaluation',
  table: tables.milkEvaluation,
  pulled: 'milkEvaluation',
  ...usual,
});

export const observation = formKind({
  name: 'observation',
  table: tables.observationActivity,
  pulled: 'observationResponse',
  ...usual,
});

export const feeding = formKind({
  name: 'feeding',
  table: tables.feeding,
  pulled: 'feeding',
  ...whole,
});

export const replacementHeifer = formKind({
  name: 'replacementHeifer',
  table: tables.replacementHeiferActivity,
  pulled: 'promotionResponse',
  ...whole,
  effect: () => promotedTo(PROMOTE_TO_REPLACEMENT_HEIFER),
  opens: true,
});

interface PulledTreatment extends PulledForm {
  treatmentDate?: string;
}

/** Also takes the forms of kinds that the back end has invented since. */
export const treatment = formKind<typeof tables.newTreatment, FormActivity, PulledTreatment>({
  name: 'treatment',
  table: tables.newTreatment,
  pulled: 'activityTreatment',
  ...whole,
  operation: 'PERFORM_ACTIVITY',
  fromPulled: ({ treatmentDate }) => ({
    activityDate: instant(treatmentDate),
    movementDate: instant(treatmentDate),
  }),
});
