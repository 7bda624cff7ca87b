import { pastureMovement as movements } from '@/database/tables/activityTables';
import { api } from '@/services/api';
import { AnimalManager } from '../../animals/tableManager';
import { NO_SERVER_ID } from '../../shared/serverIds';
import { createActivityKind } from '../mechanism/createActivityKind';
import { replaceListValueIdByServerId } from '../mechanism/recordReferences';
import {
  type AnimalMovement,
  commonMovementDefinition,
  type PulledMovement,
} from './commonMovementDefinition';

interface PastureMovement extends AnimalMovement {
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
  references: [replaceListValueIdByServerId('activityPurposeId')],
  row: (activity, { previousId, previousName }) => ({
    ...commonMovementDefinition.row(activity),
    pastureId: activity.pastureId,
    pasture: activity.pastureName,
    previousPastureId: previousId,
    previousPastureName: previousName,
  }),
  fromPulled: (pulled) => ({
    ...commonMovementDefinition.fromPulled(pulled),
    pastureId: pulled.pastureId ?? 0,
    pasture: pulled.pasture ?? '',
    previousPastureId: pulled.previousPastureId ?? 0,
    previousPastureName: pulled.previousPasture ?? '',
  }),
  body: (first, rows) => ({
    ...commonMovementDefinition.body(first, rows),
    pastureId: first.pastureId,
    previousPastures: rows.map(({ previousPastureId, animalServerId }) => ({
      id: previousPastureId || null,
      animalId: animalServerId,
    })),
  }),
  analyticsProperties: (activity) => ({
    ...commonMovementDefinition.analyticsProperties(activity),
    'Previous Pasture': activity.animals.map(({ previousName }) => previousName),
    'New Pasture': activity.pastureName,
  }),
  changesOnAnimal: ({ pastureId, pasture }) => ({ pastureId, pasture }),
  /**
   * Tells the server in which pastures the animals are now, before their movements are sent. A
   * refusal by the server is ignored: if another user has deleted one of the pastures, the
   * movements to other pastures can still be sent.
   */
  async beforeSending(rows) {
    const animals = await AnimalManager.byLocalIds(rows.map((row) => row.animalLocalId));
    const withServerId = animals.filter(({ sv_id }) => sv_id !== NO_SERVER_ID);
    await api.UPDATE_ANIMAL_PERFORMING_ACITIVITY(
      withServerId.map(({ sv_id, pastureId }) => ({ id: sv_id, pastureId })),
    );
  },
});
