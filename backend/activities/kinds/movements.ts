import { z } from 'zod';
import { existingIdOrNullSchema, existingIdSchema } from '../../http/existingIdSchemas';
import { utcTime } from '../../http/valueSchemas';
import { defineActivityKind } from '../defineActivityKind';

const animal = existingIdSchema('animal');

const from = (kind: 'pasture' | 'group') =>
  z.array(z.strictObject({ id: existingIdOrNullSchema(kind), animalId: animal }));

const moved = {
  movementDate: utcTime,
  animals: z.array(animal).min(1),
  activityContactId: existingIdOrNullSchema('user'),
  activityPurposeId: existingIdOrNullSchema('ActivityPurpose'),
};

export const movementKinds = [
  defineActivityKind({
    typeId: 1,
    path: '/activities/pasture-movement',
    member: 'activityPastureMovement',
    body: { ...moved, pastureId: existingIdSchema('pasture'), previousPastures: from('pasture') },
    date: 'movementDate',
    subjects: ({ animals, previousPastures, ...values }) =>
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
    member: 'activityGroupMovement',
    body: { ...moved, groupId: existingIdSchema('group'), previousGroups: from('group') },
    date: 'movementDate',
    subjects: ({ animals, previousGroups, ...values }) =>
      animals.map((animalId, index) => ({
        animalId,
        date: values.movementDate,
        values: { ...values, previousGroupIds: [previousGroups[index]?.id ?? []].flat() },
        effect: () => ({ cattleGroupIds: [values.groupId] }),
      })),
  }),
];
