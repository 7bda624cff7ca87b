import { z } from 'zod';
import { existingId, existingIdOrNull, existingIdOrZero } from '../../http/existingIds';
import { day, emptyText, text, utcTime } from '../../http/valueSchemas';
import { activityKind, sameForEachAnimal } from '../activityKind';

const OPEN = 1;
const EXPOSED = 2;
const animals = z.array(existingId('animal')).min(1);

export const breeding = [
  activityKind({
    typeId: 10,
    path: '/activities/breeding',
    member: 'breedingResponse',
    body: {
      breedingDate: day,
      animals,
      breedingMethodId: existingIdOrNull('breedingMethod'),
      bull: z.array(existingId('animal')).nullable(),
      donorCow: existingIdOrNull('animal'),
      endDate: day.nullable(),
      technicianName: text.nullable(),
      semenContainerId: existingIdOrNull('SemenContainer'),
      cost: z.number().nonnegative(),
      priceUnitId: existingId('currency'),
      paymentDate: day.nullable(),
      financeAgentId: existingIdOrZero('FinanceVendor').optional(),
    },
    date: 'breedingDate',
    subjects: ({ animals, breedingDate, bull, donorCow, priceUnitId, ...rest }) =>
      sameForEachAnimal(animals, {
        date: breedingDate,
        values: {
          ...rest,
          checkDate: breedingDate,
          beedingActivityId: null,
          donorCow: donorCow && { animalId: donorCow },
          bulls: (bull ?? []).map((animalId) => ({ animalId })),
        },
        effect: () => ({ breedStatusId: EXPOSED, expectedCalvingDate: '' }),
      }),
  }),
  activityKind({
    typeId: 11,
    path: '/activities/pregnancy-check',
    member: 'activityPregnancyCheck',
    body: {
      checkDate: utcTime,
      animals,
      pregnancyCheckMethodId: existingIdOrNull('checkMethod'),
      resultId: existingIdOrNull('BreedStatus'),
      pregnancyDuration: z.union([utcTime, emptyText]),
      sexIdentifiedId: existingIdOrNull('calfSex'),
      bloodTestId: existingIdOrNull('BloodTest'),
      progesteroneLevel: text,
    },
    date: 'checkDate',
    subjects: ({ animals, ...values }) =>
      sameForEachAnimal(animals, {
        date: values.checkDate,
        values,
        effect: (day) => ({
          breedStatusId: values.resultId ?? 0,
          expectedCalvingDate: values.pregnancyDuration && day(values.pregnancyDuration),
        }),
      }),
  }),
  activityKind({
    typeId: 12,
    path: '/activities/calving',
    member: 'activityCalving',
    body: {
      calvingDate: utcTime,
      animal: existingId('animal'),
      calveIDs: z.array(existingId('animal')),
      breedingActivityId: z.null(),
      udderScoreId: existingIdOrNull('UdderScore'),
      birthingEaseId: existingIdOrNull('BirthingEase'),
    },
    date: 'calvingDate',
    subjects: ({ animal, calvingDate: date, calveIDs, udderScoreId, birthingEaseId }) =>
      sameForEachAnimal([animal], {
        date,
        values: { date, calves: calveIDs.map((id) => ({ id })), udderScoreId, birthingEaseId },
        effect: () => ({ breedStatusId: OPEN, expectedCalvingDate: '' }),
      }),
  }),
];
