import { z } from 'zod';
import { id, idOrZero, ids, maybeId, text, utc } from '../../http/forms';
import { activityKind, toEach } from '../kind';

const cost = z.number().nonnegative();
const PASTURE_MAINTENANCE = 19;

export const care = [
  activityKind({
    typeId: 2,
    path: '/activities/treatment',
    member: 'activityTreatment',
    body: {
      treatmentDate: utc,
      animals: ids.min(1),
      activityMedicationId: id,
      activityDiagnosisId: id,
      activityTreatmentRouteId: maybeId,
      activityLocationId: maybeId,
      activityContactId: maybeId,
      treatmentName: text,
      dosage: text,
      cost,
      priceUnitId: id,
      paymentDate: utc,
      financeAgentId: idOrZero,
    },
    date: 'treatmentDate',
    subjects: ({ animals, ...treatment }) =>
      toEach(animals, {
        date: treatment.treatmentDate,
        values: { ...treatment, formDataKey: 'TreatmentActivityForm' },
      }),
  }),
  activityKind({
    typeId: PASTURE_MAINTENANCE,
    path: '/activities/pasture-maintenance',
    member: 'pastureMaintenance',
    body: {
      pastures: ids.min(1),
      activityContactId: id,
      activityType: text,
      activityTypeId: z.literal(PASTURE_MAINTENANCE),
      maintenanceStartDate: utc,
      maintenanceEndDate: utc,
      maintenanceTypeId: id,
      paymentDate: utc,
      activityPerformanceDate: utc,
      priceUnitId: id,
      cost,
      financeAgentId: idOrZero.default(0),
    },
    date: 'activityPerformanceDate',
    subjects: ({ pastures, activityType, activityTypeId, priceUnitId, ...values }) =>
      pastures.map((pastureId) => ({
        animalId: 0,
        date: values.activityPerformanceDate,
        values: { ...values, pastureId },
      })),
  }),
];
