/*
 * Describes moves of animals to a pasture or a group. Both requests send the earlier places in a
 * separate list, from which the entry of each animal takes its own, and the `effect` sets the new
 * place.
 */
import { z } from 'zod';
import { existingIdOrNullSchema, existingIdSchema } from '../../http/existingIdSchemas';
import { utcTime } from '../../http/valueSchemas';
import { defineActivityKind } from '../defineActivityKind';

const animal = existingIdSchema('animal');

const previousPlaces = (kind: 'pasture' | 'group') =>
  z.array(z.strictObject({ id: existingIdOrNullSchema(kind), animalId: animal }));

const movementFields = {
  movementDate: utcTime,
  animals: z.array(animal).min(1),
  activityContactId: existingIdOrNullSchema('user'),
  activityPurposeId: existingIdOrNullSchema('ActivityPurpose'),
};

export const movementActivityKinds = [
  defineActivityKind({
    typeId: 1,
    path: '/activities/pasture-movement',
    responseKey: 'activityPastureMovement',
    body: {
      ...movementFields,
      pastureId: existingIdSchema('pasture'),
      previousPastures: previousPlaces('pasture'),
    },
    date: 'movementDate',
    // Earlier pastures are matched by position, not by `animalId`, so both lists need the same
    // order. For animals 5 and 9 with previous ids 2 and null, animal 5 gets 2 and animal 9 gets
    // null. A missing element also gives null.
    activityEntries: ({ animals, previousPastures, ...values }) =>
      animals.map((animalId, index) => ({
        animalId,
        date: values.movementDate,
        values: { ...values, previousPastureId: previousPastures[index]?.id ?? null },
        effect: () => ({ pastureId: values.pastureId }),
      })),
  }),
  defineActivityKind({
    typeId: 21,
    path: '/activities/group-movement',
    responseKey: 'activityGroupMovement',
    body: {
      ...movementFields,
      groupId: existingIdSchema('group'),
      previousGroups: previousPlaces('group'),
    },
    date: 'movementDate',
    // A previous id of 4 becomes [4], while null or a missing element becomes an empty list,
    // because `flat` removes the inner list.
    activityEntries: ({ animals, previousGroups, ...values }) =>
      animals.map((animalId, index) => ({
        animalId,
        date: values.movementDate,
        values: { ...values, previousGroupIds: [previousGroups[index]?.id ?? []].flat() },
        // Replaces the whole list, so the animal is in this group alone afterwards.
        effect: () => ({ cattleGroupIds: [values.groupId] }),
      })),
  }),
];
