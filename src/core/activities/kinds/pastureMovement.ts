import { pastureMovement as movements } from '@/database/tables/activities';
import { api } from '@/services/api';
import { AnimalManager } from '../../animals/tableManager';
import { NO_SERVER_ID } from '../../shared/serverIds';
import { createActivityKind } from '../mechanism/createActivityKind';
import { listValueReference } from '../mechanism/references';
import { type Movement, movementDefinition, type PulledMovement } from './movementDefinition';

interface PastureMovement extends Movement {
  pastureId: number;
  pastureName: string;
}

interface PulledPastureMovement extends PulledMovement {
  pastureId: number | null;
  pasture: string | null;
  previousPastureId: number | null;
  previousPasture: string | null;
}

export const pastureMovement = createActivityKind<
  typeof movements,
  PastureMovement,
  PulledPastureMovement
>({
  name: 'pastureMovement',
  table: movements,
  endpoint: 'ADD_PASTURE_ACTIVITY',
  responseKey: 'activityPastureMovement',
  references: [listValueReference('activityPurposeId')],
  row: (activity, { previousId, previousName }) => ({
    ...movementDefinition.row(activity),
    pastureId: activity.pastureId,
    pasture: activity.pastureName,
    previousPastureId: previousId,
    previousPastureName: previousName,
  }),
  fromPulled: (own) => ({
    ...movementDefinition.fromPulled(own),
    pastureId: own.pastureId ?? 0,
    pasture: own.pasture ?? '',
    previousPastureId: own.previousPastureId ?? 0,
    previousPastureName: own.previousPasture ?? '',
  }),
  body: (first, rows) => ({
    ...movementDefinition.body(first, rows),
    pastureId: first.pastureId,
    previousPastures: rows.map(({ previousPastureId, animalServerId }) => ({
      id: previousPastureId || null,
      animalId: animalServerId,
    })),
  }),
  analyticsProperties: (activity) => ({
    ...movementDefinition.analyticsProperties(activity),
    'Previous Pasture': activity.animals.map(({ previousName }) => previousName),
    'New Pasture': activity.pastureName,
  }),
  changesOnAnimal: ({ pastureId, pasture }) => ({ pastureId, pasture }),
  /**
   * The back end is told first where the animals stand now, then how they came there. If it refuses
   * one place, since somebody has deleted it, the movements into others go out all the same.
   */
  async beforeSending(waiting) {
    const animals = await AnimalManager.byLocalIds(waiting.map((row) => row.animalLocalId));
    const known = animals.filter(({ sv_id }) => sv_id !== NO_SERVER_ID);
    await api.UPDATE_ANIMAL_PERFORMING_ACITIVITY(
      known.map(({ sv_id, pastureId }) => ({ id: sv_id, pastureId })),
    );
  },
});
