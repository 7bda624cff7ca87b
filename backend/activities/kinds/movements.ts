import { z } from 'zod';
import { id, ids, maybeId, utc } from '../../http/forms';
import { activityKind } from '../kind';

const from = z.array(z.strictObject({ id: maybeId, animalId: id }));

const moved = {
  movementDate: utc,
  animals: ids.min(1),
  activityContactId: maybeId,
  activityPurposeId: maybeId,
};

export const movements = [
  activityKind({
    typeId: 1,
    path: '/activities/pasture-movement',
    member: 'activityPastureMovement',
    body: { ...moved, pastureId: id, previousPastures: from },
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
    body: { ...moved, groupId: id, previousGroups: from },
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
