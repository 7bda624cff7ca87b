/*
 * Describes treatments and pasture maintenance, two requests that are recorded without changing an
 * animal, as their subjects have no `effect`. A treatment gives one subject for each animal,
 * maintenance one for each pasture.
 */
import { z } from 'zod';
import { existingId, existingIdOrNull, existingIdOrZero } from '../../http/existingIds';
import { text, utcTime } from '../../http/valueSchemas';
import { activityKind, sameForEachAnimal } from '../activityKind';

const cost = z.number().nonnegative();
/**
 * Serves both as the type id and as the only `activityTypeId` that the request body may contain.
 */
const PASTURE_MAINTENANCE = 19;

export const care = [
  activityKind({
    typeId: 2,
    path: '/activities/treatment',
    member: 'activityTreatment',
    body: {
      treatmentDate: utcTime,
      animals: z.array(existingId('animal')).min(1),
      activityMedicationId: existingId('ActivityMedication'),
      activityDiagnosisId: existingId('ActivityDiagnosis'),
      activityTreatmentRouteId: existingIdOrNull('ActivityRoute'),
      activityLocationId: existingIdOrNull('ActivityTreatmentLocation'),
      activityContactId: existingIdOrNull('user'),
      treatmentName: text,
      dosage: text,
      cost,
      priceUnitId: existingId('currency'),
      paymentDate: utcTime,
      financeAgentId: existingIdOrZero('FinanceVendor'),
    },
    date: 'treatmentDate',
    // The added `formDataKey` and the member `activityTreatment` are the same as for a treatment
    // that is sent as a filled form.
    subjects: ({ animals, ...treatment }) =>
      sameForEachAnimal(animals, {
        date: treatment.treatmentDate,
        values: { ...treatment, formDataKey: 'TreatmentActivityForm' },
      }),
  }),
  activityKind({
    typeId: PASTURE_MAINTENANCE,
    path: '/activities/pasture-maintenance',
    member: 'pastureMaintenance',
    body: {
      pastures: z.array(existingId('pasture')).min(1),
      activityContactId: existingId('user'),
      activityType: text,
      activityTypeId: z.literal(PASTURE_MAINTENANCE),
      maintenanceStartDate: utcTime,
      maintenanceEndDate: utcTime,
      maintenanceTypeId: existingId('maintenanceType'),
      paymentDate: utcTime,
      activityPerformanceDate: utcTime,
      priceUnitId: existingId('currency'),
      cost,
      financeAgentId: existingIdOrZero('FinanceVendor').default(0),
    },
    date: 'activityPerformanceDate',
    // Pastures 3 and 8 give two subjects with `animalId` 0, which marks work on a pasture, and
    // with `pastureId` 3 and 8 in their values. `activityType`, `activityTypeId` and `priceUnitId`
    // are checked but left out of the values.
    subjects: ({ pastures, activityType, activityTypeId, priceUnitId, ...values }) =>
      pastures.map((pastureId) => ({
        animalId: 0,
        date: values.activityPerformanceDate,
        values: { ...values, pastureId },
      })),
  }),
];
