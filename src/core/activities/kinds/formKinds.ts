import { PROMOTE_TO_REPLACEMENT_HEIFER } from '@/constants/serverIds';
import * as tables from '@/database/tables/activities';
import { toTimestamp } from '../mechanism/dates';
import {
  type FormActivity,
  type FormRequest,
  formKind,
  type PulledForm,
} from '../mechanism/formKind';
import { promotionColumns } from './promotions';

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
  responseKey: 'recordHeatResponse',
  lists: 'split',
  adds: ['saved', 'type', 'date'],
});

export const withdrawal = formKind({
  name: 'withdrawal',
  table: tables.withdrawal,
  responseKey: 'withdrawalResponse',
  lists: 'split',
  adds: ['saved', 'type'],
});

export const breedingSoundnessExam = formKind({
  name: 'breedingSoundnessExam',
  table: tables.breedingSoundnessExams,
  responseKey: 'breedingSoundnessExam',
  lists: 'whole',
  adds: ['date', 'saved', 'date', 'type'],
});

export const milkingSession = formKind({
  name: 'milkingSession',
  table: tables.milkingSession,
  responseKey: 'milkingSession',
  ...usual,
});

export const vaccination = formKind({
  name: 'vaccination',
  table: tables.vaccination,
  responseKey: 'vaccination',
  ...usual,
});

export const bodyConditionScore = formKind({
  name: 'bodyConditionScore',
  table: tables.bodyConditionScore,
  responseKey: 'bodyConditionScore',
  ...usual,
});

export const milkEvaluation = formKind({
  name: 'milkEvaluation',
  table: tables.milkEvaluation,
  responseKey: 'milkEvaluation',
  ...usual,
});

export const observation = formKind({
  name: 'observation',
  table: tables.observationActivity,
  responseKey: 'observationResponse',
  ...usual,
});

export const feeding = formKind({
  name: 'feeding',
  table: tables.feeding,
  responseKey: 'feeding',
  ...whole,
});

export const replacementHeifer = formKind({
  name: 'replacementHeifer',
  table: tables.replacementHeiferActivity,
  responseKey: 'promotionResponse',
  ...whole,
  effect: () => promotionColumns(PROMOTE_TO_REPLACEMENT_HEIFER),
  setsOpenStatus: true,
});

interface PulledTreatment extends PulledForm {
  treatmentDate?: string;
}

/** Also takes the forms of kinds that the back end has invented since. */
export const treatment = formKind<typeof tables.newTreatment, FormActivity, PulledTreatment>({
  name: 'treatment',
  table: tables.newTreatment,
  responseKey: 'activityTreatment',
  ...whole,
  operation: 'PERFORM_ACTIVITY',
  fromPulled: ({ treatmentDate }) => ({
    activityDate: toTimestamp(treatmentDate),
    movementDate: toTimestamp(treatmentDate),
  }),
});
