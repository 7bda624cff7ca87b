import { z } from 'zod';
import { day, id, idOrZero, ids, maybeId, none, text, utc } from '../../http/forms';
import { activityKind, toEach } from '../kind';

const OPEN = 1;
const EXPOSED = 2;
const animals = ids.min(1);

export const breeding = [
  activityKind({
    typeId: 10,
    path: '/activities/breeding',
    member: 'breedingResponse',
    body: {
      breedingDate: day,
      animals,
      breedingMethodId: maybeId,
      bull: ids.nullable(),
      donorCow: maybeId,
      endDate: day.nullable(),
      technicianName: text.nullable(),
      semenContainerId: maybeId,
      cost: z.number().nonnegative(),
      priceUnitId: id,
      paymentDate: day.nullable(),
      financeAgentId: idOrZero.optional(),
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
      pregnancyCheckMethodId: maybeId,
      resultId: maybeId,
      pregnancyDuration: z.union([utc, none]),
      sexIdentifiedId: maybeId,
      bloodTestId: maybeId,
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
      animal: id,
      calveIDs: ids,
      breedingActivityId: z.null(),
      udderScoreId: maybeId,
      birthingEaseId: maybeId,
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
