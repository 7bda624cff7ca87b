/*
 * Describes the requests for breeding, pregnancy checks and calving, and how they change an
 * animal. Each request becomes entries with the same data for its animals. The `effect` of an
 * entry moves the breeding status: to exposed after breeding, to the result of a check, and to
 * open after calving. The expected calving date is set along with it.
 */
import { z } from 'zod';
import {
  existingIdOrNullSchema,
  existingIdOrZeroSchema,
  existingIdSchema,
} from '../../http/existingIdSchemas';
import { day, onlyEmptyText, text, utcTime } from '../../http/valueSchemas';
import { createSameEntryForEachAnimal, defineActivityKind } from '../defineActivityKind';

const OPEN = 1;
const EXPOSED = 2;
const animals = z.array(existingIdSchema('animal')).min(1);

export const breedingActivityKinds = [
  defineActivityKind({
    typeId: 10,
    path: '/activities/breeding',
    responseKey: 'breedingResponse',
    body: {
      breedingDate: day,
      animals,
      breedingMethodId: existingIdOrNullSchema('breedingMethod'),
      bull: z.array(existingIdSchema('animal')).nullable(),
      donorCow: existingIdOrNullSchema('animal'),
      endDate: day.nullable(),
      technicianName: text.nullable(),
      semenContainerId: existingIdOrNullSchema('SemenContainer'),
      cost: z.number().nonnegative(),
      priceUnitId: existingIdSchema('currency'),
      paymentDate: day.nullable(),
      financeAgentId: existingIdOrZeroSchema('FinanceVendor').optional(),
    },
    date: 'breedingDate',
    // The answer has another shape than the request: a `bull` list of [5] becomes `bulls` with one
    // object whose `animalId` is 5, and null becomes an empty list. `donorCow` is wrapped in the
    // same way or stays null. `addEarTags` needs the `animalId` in these objects. `priceUnitId` is
    // checked but left out of the values.
    activityEntries: ({ animals, breedingDate, bull, donorCow, priceUnitId, ...rest }) =>
      createSameEntryForEachAnimal(animals, {
        date: breedingDate,
        values: {
          ...rest,
          checkDate: breedingDate,
          beedingActivityId: null,
          donorCow: donorCow && { animalId: donorCow },
          bulls: (bull ?? []).map((animalId) => ({ animalId })),
        },
        // Also replaces an expected calving date that an earlier pregnancy check has set.
        effect: () => ({ breedStatusId: EXPOSED, expectedCalvingDate: '' }),
      }),
  }),
  defineActivityKind({
    typeId: 11,
    path: '/activities/pregnancy-check',
    responseKey: 'activityPregnancyCheck',
    body: {
      checkDate: utcTime,
      animals,
      pregnancyCheckMethodId: existingIdOrNullSchema('checkMethod'),
      resultId: existingIdOrNullSchema('BreedStatus'),
      pregnancyDuration: z.union([utcTime, onlyEmptyText]),
      sexIdentifiedId: existingIdOrNullSchema('calfSex'),
      bloodTestId: existingIdOrNullSchema('BloodTest'),
      progesteroneLevel: text,
    },
    date: 'checkDate',
    activityEntries: ({ animals, ...values }) =>
      createSameEntryForEachAnimal(animals, {
        date: values.checkDate,
        values,
        // A null result becomes status 0. `pregnancyDuration` holds a time, which is converted to
        // a day in the phone's time zone; the `&&` keeps an empty text away from the conversion.
        effect: (toLocalDay) => ({
          breedStatusId: values.resultId ?? 0,
          expectedCalvingDate: values.pregnancyDuration && toLocalDay(values.pregnancyDuration),
        }),
      }),
  }),
  defineActivityKind({
    typeId: 12,
    path: '/activities/calving',
    responseKey: 'activityCalving',
    body: {
      calvingDate: utcTime,
      animal: existingIdSchema('animal'),
      calveIDs: z.array(existingIdSchema('animal')),
      breedingActivityId: z.null(),
      udderScoreId: existingIdOrNullSchema('UdderScore'),
      birthingEaseId: existingIdOrNullSchema('BirthingEase'),
    },
    date: 'calvingDate',
    // A request concerns one mother, hence the list with a single animal. Calves 7 and 8 become
    // objects with the `id` 7 and 8, the key by which `addEarTags` looks up calves. The list of
    // calves may be empty.
    activityEntries: ({ animal, calvingDate: date, calveIDs, udderScoreId, birthingEaseId }) =>
      createSameEntryForEachAnimal([animal], {
        date,
        values: { date, calves: calveIDs.map((id) => ({ id })), udderScoreId, birthingEaseId },
        effect: (toLocalDay) => ({
          breedStatusId: OPEN,
          expectedCalvingDate: '',
          lastCalvingDate: toLocalDay(date),
        }),
      }),
  }),
];
