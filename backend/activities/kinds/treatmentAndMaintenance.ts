/*
 * Defines two activities that change no fields of an animal: treatments, with one entry per
 * animal, and pasture maintenance, with one entry per pasture. Neither kind returns an `effect`,
 * so `recordActivity` only stores their values and, for treatments, looks up each animal.
 */
import { z } from 'zod';
import {
  existingIdOrNullSchema,
  existingIdOrZeroSchema,
  existingIdSchema,
} from '../../http/existingIdSchemas';
import { text, utcTime } from '../../http/valueSchemas';
import { createSameEntryForEachAnimal, defineActivityKind } from '../defineActivityKind';

const cost = z.number().nonnegative();
/**
 * Used both as the type id of the activity and as the one value that the request may send as
 * `activityTypeId`.
 */
const PASTURE_MAINTENANCE = 19;

export const treatmentAndMaintenanceActivityKinds = [
  defineActivityKind({
    typeId: 2,
    path: '/activities/treatment',
    responseKey: 'activityTreatment',
    body: {
      treatmentDate: utcTime,
      animals: z.array(existingIdSchema('animal')).min(1),
      activityMedicationId: existingIdSchema('ActivityMedication'),
      activityDiagnosisId: existingIdSchema('ActivityDiagnosis'),
      activityTreatmentRouteId: existingIdOrNullSchema('ActivityRoute'),
      activityLocationId: existingIdOrNullSchema('ActivityTreatmentLocation'),
      activityContactId: existingIdOrNullSchema('user'),
      treatmentName: text,
      dosage: text,
      cost,
      priceUnitId: existingIdSchema('currency'),
      paymentDate: utcTime,
      financeAgentId: existingIdOrZeroSchema('FinanceVendor'),
    },
    date: 'treatmentDate',
    // Everything in the body except the animal ids is stored with each animal's entry.
    // `formDataKey` is added because `parseFormActivity` stores it too, so treatments carry the
    // key whichever way they were sent.
    activityEntries: ({ animals, ...treatment }) =>
      createSameEntryForEachAnimal(animals, {
        date: treatment.treatmentDate,
        values: { ...treatment, formDataKey: 'TreatmentActivityForm' },
      }),
  }),
  defineActivityKind({
    typeId: PASTURE_MAINTENANCE,
    path: '/activities/pasture-maintenance',
    responseKey: 'pastureMaintenance',
    body: {
      pastures: z.array(existingIdSchema('pasture')).min(1),
      activityContactId: existingIdSchema('user'),
      activityType: text,
      activityTypeId: z.literal(PASTURE_MAINTENANCE),
      maintenanceStartDate: utcTime,
      maintenanceEndDate: utcTime,
      maintenanceTypeId: existingIdSchema('maintenanceType'),
      paymentDate: utcTime,
      activityPerformanceDate: utcTime,
      priceUnitId: existingIdSchema('currency'),
      cost,
      financeAgentId: existingIdOrZeroSchema('FinanceVendor').default(0),
    },
    date: 'activityPerformanceDate',
    // Pastures 4 and 7 give two entries with the same values and a different `pastureId`. An
    // `animalId` of 0 stands for no animal: it is falsy, so `recordActivity` skips the animal
    // lookup. The fields named before `...values` are left out of the stored values.
    activityEntries: ({ pastures, activityType, activityTypeId, priceUnitId, ...values }) =>
      pastures.map((pastureId) => ({
        animalId: 0,
        date: values.activityPerformanceDate,
        values: { ...values, pastureId },
      })),
  }),
];
