import { z } from 'zod';
import { idOf, idOrNull, idOrZero } from '../../http/references';
import { text, utc } from '../../http/values';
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
      animals: z.array(idOf('animal')).min(1),
      activityMedicationId: idOf('ActivityMedication'),
      activityDiagnosisId: idOf('ActivityDiagnosis'),
      activityTreatmentRouteId: idOrNull('ActivityRoute'),
      activityLocationId: idOrNull('ActivityTreatmentLocation'),
      activityContactId: idOrNull('user'),
      treatmentName: text,
      dosage: text,
      cost,
      priceUnitId: idOf('currency'),
      paymentDate: utc,
      financeAgentId: idOrZero('FinanceVendor'),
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
      pastures: z.array(idOf('pasture')).min(1),
      activityContactId: idOf('user'),
      activityType: text,
      activityTypeId: z.literal(PASTURE_MAINTENANCE),
      maintenanceStartDate: utc,
      maintenanceEndDate: utc,
      maintenanceTypeId: idOf('maintenanceType'),
      paymentDate: utc,
      activityPerformanceDate: utc,
      priceUnitId: idOf('currency'),
      cost,
      financeAgentId: idOrZero('FinanceVendor').default(0),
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
