import { PROMOTE_TO_REPLACEMENT_HEIFER } from '@/constants/serverIds';
import * as tables from '@/database/tables/activities';
import {
  createFormKind,
  type FormActivity,
  type FormRequest,
  type PulledForm,
} from '../mechanism/createFormKind';
import { toTimestamp } from '../mechanism/dateConversion';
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

export const recordHeat = createFormKind({
  name: 'recordHeat',
  table: tables.recordHeat,
  responseKey: 'recordHeatResponse',
  lists: 'split',
  adds: ['saved', 'type', 'date'],
});

export const withdrawal = createFormKind({
  name: 'withdrawal',
  table: tables.withdrawal,
  responseKey: 'withdrawalResponse',
  lists: 'split',
  adds: ['saved', 'type'],
});

export const breedingSoundnessExam = createFormKind({
  name: 'breedingSoundnessExam',
  table: tables.breedingSoundnessExams,
  responseKey: 'breedingSoundnessExam',
  lists: 'whole',
  adds: ['date', 'saved', 'date', 'type'],
});

export const milkingSession = createFormKind({
  name: 'milkingSession',
  table: tables.milkingSession,
  responseKey: 'milkingSession',
  ...usual,
});

export const vaccination = createFormKind({
  name: 'vaccination',
  table: tables.vaccination,
  responseKey: 'vaccination',
  ...usual,
});

export const bodyConditionScore = createFormKind({
  name: 'bodyConditionScore',
  table: tables.bodyConditionScore,
  responseKey: 'bodyConditionScore',
  ...usual,
});

export const milkEvaluation = createFormKind({
  name: 'milkEvaluation',
  table: tables.milkEvaluation,
  responseKey: 'milkEvaluation',
  ...usual,
});

export const observation = createFormKind({
  name: 'observation',
  table: tables.observationActivity,
  responseKey: 'observationResponse',
  ...usual,
});

export const feeding = createFormKind({
  name: 'feeding',
  table: tables.feeding,
  responseKey: 'feeding',
  ...whole,
});

export const replacementHeifer = createFormKind({
  name: 'replacementHeifer',
  table: tables.replacementHeiferActivity,
  responseKey: 'promotionResponse',
  ...whole,
  changesOnAnimal: () => promotionColumns(PROMOTE_TO_REPLACEMENT_HEIFER),
  setsOpenStatus: true,
});

interface PulledTreatment extends PulledForm {
  treatmentDate?: string;
}

/** Also takes the forms of kinds that the back end has invented since. */
export const treatment = createFormKind<typeof tables.newTreatment, FormActivity, PulledTreatment>({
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
