import { z } from 'zod';
import { idOf, idOrNull, idOrZero } from '../../http/references';
import { day, none, text, utc } from '../../http/values';
import { activityKind, toEach } from '../kind';

const OPEN = 1;
const EXPOSED = 2;
const animals = z.array(idOf('animal')).min(1);

export const breeding = [
  activityKind({
    typeId: 10,
    path: '/activities/breeding',
    member: 'breedingResponse',
    body: {
      breedingDate: day,
      animals,
      breedingMethodId: idOrNull('breedingMethod'),
      bull: z.array(idOf('animal')).nullable(),
      donorCow: idOrNull('animal'),
      endDate: day.nullable(),
      technicianName: text.nullable(),
      semenContainerId: idOrNull('SemenContainer'),
      cost: z.number().nonnegative(),
      priceUnitId: idOf('currency'),
      paymentDate: day.nullable(),
      financeAgentId: idOrZero('FinanceVendor').optional(),
    },
    date: 'breedingDate',
    subjects: ({ animals, breedingDate, bull, donorCow, priceUnitId, ...rest }) =>
      toEach(animals, {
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
      checkDate: utc,
      animals,
      pregnancyCheckMethodId: idOrNull('checkMethod'),
      resultId: idOrNull('BreedStatus'),
      pregnancyDuration: z.union([utc, none]),
      sexIdentifiedId: idOrNull('calfSex'),
      bloodTestId: idOrNull('BloodTest'),
      progesteroneLevel: text,
    },
    date: 'checkDate',
    subjects: ({ animals, ...values }) =>
      toEach(animals, {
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
      calvingDate: utc,
      animal: idOf('animal'),
      calveIDs: z.array(idOf('animal')),
      breedingActivityId: z.null(),
      udderScoreId: idOrNull('UdderScore'),
      birthingEaseId: idOrNull('BirthingEase'),
    },
    date: 'calvingDate',
    subjects: ({ animal, calvingDate: date, calveIDs, udderScoreId, birthingEaseId }) =>
      toEach([animal], {
        date,
        values: { date, calves: calveIDs.map((id) => ({ id })), udderScoreId, birthingEaseId },
        effect: () => ({ breedStatusId: OPEN, expectedCalvingDate: '' }),
      }),
  }),
];
