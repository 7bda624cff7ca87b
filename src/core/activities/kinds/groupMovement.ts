import { groupMovementActivity } from '@/database/tables/activityTables';
import { createActivityKind } from '../mechanism/createActivityKind';
import { replaceListValueIdByServerId } from '../mechanism/recordReferences';
import {
  type AnimalMovement,
  commonMovementDefinition,
  type PulledMovement,
} from './commonMovementDefinition';

interface GroupMovement extends AnimalMovement {
  groupId: number;
  groupName: string;
}

interface PulledGroupMovement extends PulledMovement {
  groupId: number | null;
  group: string | null;
  previousGroupIds: number[] | null;
  previousGroups: string[] | null;
}

export const groupMovement = createActivityKind<
  typeof groupMovementActivity,
  GroupMovement,
  PulledGroupMovement
>({
  name: 'groupMovement',
  table: groupMovementActivity,
  endpoint: 'ADD_GROUP_ACTIVITY',
  responseKey: 'activityGroupMovement',
  references: [replaceListValueIdByServerId('activityPurposeId')],
  row: (activity, { previousId, previousName }) => ({
    ...commonMovementDefinition.row(activity),
    groupId: activity.groupId,
    group: activity.groupName,
    previousGroupId: previousId,
    previousGroupName: previousName,
  }),
  fromPulled: (pulled) => ({
    ...commonMovementDefinition.fromPulled(pulled),
    groupId: pulled.groupId,
    group: pulled.group,
    previousGroupId: pulled.previousGroupIds?.[0],
    previousGroupName: pulled.previousGroups?.[0],
  }),
  body: (first, rows) => ({
    ...commonMovementDefinition.body(first, rows),
    groupId: first.groupId,
    previousGroups: rows.map(({ previousGroupId, animalServerId }) => ({
      id: previousGroupId || null,
      animalId: animalServerId,
    })),
  }),
  analyticsProperties: (activity) => ({
    ...commonMovementDefinition.analyticsProperties(activity),
    'Previous Group': activity.animals.map(({ previousName }) => previousName),
    'New Group': activity.groupName,
  }),
  changesOnAnimal: ({ groupId, group, isReplacedByForm }) =>
    isReplacedByForm
      ? {}
      : {
          cattleGroupId: groupId ?? 0,
          multiGroupIds: [groupId ?? 0],
          multiGroupNames: [group ?? ''],
          cattleGroups: JSON.stringify([{ id: groupId, name: group }]),
        },
});
