import * as tables from '@/database/tables/activityTables';
import {
  createFormActivityKind,
  type FormActivity,
  type FormRequest,
  type PulledForm,
} from '../mechanism/createFormActivityKind';
import { toMillisecondsOrZero } from '../mechanism/dateConversion';
import { getColumnsOfPromotedAnimal } from './promotionToBullOrCow';

const PROMOTE_TO_REPLACEMENT_HEIFER = { id: 4, name: 'Replacement Heifer' } as const;

// Activities that consist only of a form, which the server defines. Most of these activities use
// one of the following two request formats.

const splitListsRequest: FormRequest = {
  lists: 'split',
  sendsLocalDate: true,
  adds: ['saved', 'localDate', 'type'],
};

const wholeListsRequest: FormRequest = {
  lists: 'whole',
  sendsUnanswered: true,
  sendsLocalDate: true,
  adds: ['saved', 'date', 'type'],
};

export const recordHeat = createFormActivityKind({
  name: 'recordHeat',
  table: tables.recordHeat,
  responseKey: 'recordHeatResponse',
  lists: 'split',
  adds: ['saved', 'type', 'date'],
});

export const withdrawal = createFormActivityKind({
  name: 'withdrawal',
  table: tables.withdrawal,
  responseKey: 'withdrawalResponse',
  lists: 'split',
  adds: ['saved', 'type'],
});

export const breedingSoundnessExam = createFormActivityKind({
  name: 'breedingSoundnessExam',
  table: tables.breedingSoundnessExams,
  responseKey: 'breedingSoundnessExam',
  lists: 'whole',
  adds: ['date', 'saved', 'date', 'type'],
});

export const milkingSession = createFormActivityKind({
  name: 'milkingSession',
  table: tables.milkingSession,
  responseKey: 'milkingSession',
  ...splitListsRequest,
});

export const vaccination = createFormActivityKind({
  name: 'vaccination',
  table: tables.vaccination,
  responseKey: 'vaccination',
  ...splitListsRequest,
});

export const bodyConditionScore = createFormActivityKind({
  name: 'bodyConditionScore',
  table: tables.bodyConditionScore,
  responseKey: 'bodyConditionScore',
  ...splitListsRequest,
});

export const milkEvaluation = createFormActivityKind({
  name: 'milkEvaluation',
  table: tables.milkEvaluation,
  responseKey: 'milkEvaluation',
  ...splitListsRequest,
});

export const observation = createFormActivityKind({
  name: 'observation',
  table: tables.observationActivity,
  responseKey: 'observationResponse',
  ...splitListsRequest,
});

export const feeding = createFormActivityKind({
  name: 'feeding',
  table: tables.feeding,
  responseKey: 'feeding',
  ...wholeListsRequest,
});

export const replacementHeifer = createFormActivityKind({
  name: 'replacementHeifer',
  table: tables.replacementHeiferActivity,
  responseKey: 'promotionResponse',
  ...wholeListsRequest,
  changesOnAnimal: () => getColumnsOfPromotedAnimal(PROMOTE_TO_REPLACEMENT_HEIFER),
  setsOpenStatus: true,
});

interface PulledTreatment extends PulledForm {
  treatmentDate?: string;
}

/**
 * The activity kind for treatments. The app also uses it for activities whose type this version of
 * the app does not know.
 */
export const treatment = createFormActivityKind<
  typeof tables.newTreatment,
  FormActivity,
  PulledTreatment
>({
  name: 'treatment',
  table: tables.newTreatment,
  responseKey: 'activityTreatment',
  ...wholeListsRequest,
  operation: 'PERFORM_ACTIVITY',
  fromPulled: ({ treatmentDate }) => ({
    activityDate: toMillisecondsOrZero(treatmentDate),
    movementDate: toMillisecondsOrZero(treatmentDate),
  }),
});
