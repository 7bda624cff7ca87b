import { z } from 'zod';
import { idOf, idOrNull } from '../../http/references';
import { utc } from '../../http/values';
import { activityKind } from '../kind';

const animal = idOf('animal');

const from = (kind: 'pasture' | 'group') =>
  z.array(z.strictObject({ id: idOrNull(kind), animalId: animal }));

const moved = {
  movementDate: utc,
  animals: z.array(animal).min(1),
  activityContactId: idOrNull('user'),
  activityPurposeId: idOrNull('ActivityPurpose'),
};

export const movements = [
  activityKind({
    typeId: 1,
    path: '/activities/pasture-movement',
    member: 'activityPastureMovement',
    body: { ...moved, pastureId: idOf('pasture'), previousPastures: from('pasture') },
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
    body: { ...moved, groupId: idOf('group'), previousGroups: from('group') },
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
