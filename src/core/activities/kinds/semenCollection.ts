import { semenCollection as collections } from '@/database/tables/activityTables';
import {
  createFormActivityKind,
  type FormActivity,
  type PulledForm,
} from '../mechanism/createFormActivityKind';
import { replaceListValueIdByServerId } from '../mechanism/recordReferences';

interface SemenCollection extends FormActivity {
  /** The server id of the semen container as text, or its local id if it has no server id yet. */
  containerId: string;
  container: string;
}

interface PulledCollection extends PulledForm {
  semenContainerId?: number;
  semenContainer?: string;
}

export const semenCollection = createFormActivityKind<
  typeof collections,
  SemenCollection,
  PulledCollection
>({
  name: 'semenCollection',
  table: collections,
  responseKey: 'semenCollection',
  lists: 'splitUnlessEmpty',
  adds: ['saved', 'date', 'type', 'date'],
  references: [replaceListValueIdByServerId('containerId')],
  row: ({ containerId, container }) => ({ containerId, container }),
  fromPulled: ({ semenContainerId, semenContainer }) => ({
    containerId: String(semenContainerId || ''),
    container: semenContainer,
  }),
  columnsFromResponse: ({ semenCollection }) =>
    semenCollection?.semenContainerId
      ? { containerId: String(semenCollection.semenContainerId) }
      : {},
});
