import { z } from 'zod';
import { existingId, existingIdOrNull } from '../../http/existingIds';
import { utcTime } from '../../http/valueSchemas';
import { activityKind } from '../activityKind';

const animal = existingId('animal');

const from = (kind: 'pasture' | 'group') =>
  z.array(z.strictObject({ id: existingIdOrNull(kind), animalId: animal }));

const moved = {
  movementDate: utcTime,
  animals: z.array(animal).min(1),
  activityContactId: existingIdOrNull('user'),
  activityPurposeId: existingIdOrNull('ActivityPurpose'),
};

export const movements = [
  activityKind({
    typeId: 1,
    path: '/activities/pasture-movement',
    member: 'activityPastureMovement',
    body: { ...moved, pastureId: existingId('pasture'), previousPastures: from('pasture') },
    date: 'movementDate',
    subjects: ({ animals, previousPastures, ...values }) =>
      animals.map((animalId, index) => ({
        animalId,
        date: values.movementDate,
        values: { ...values, previousPastureId: previousPastures[index]?.id ?? null },
        effect: () => ({ pastureId: values.pastureId }),
      })),
  }),
  activityKind({
    typeId: 21,
    path: '/activities/group-movement',
    member: 'activityGroupMovement',
    body: { ...moved, groupId: existingId('group'), previousGroups: from('group') },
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
