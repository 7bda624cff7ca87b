import { api } from '@/services/api';
import { createUnpagedChangesPull } from '../shared/createUnpagedChangesPull';
import { pastureDtoToModel } from './mapping';
import { PastureManager } from './tableManager';

export const pullPastures = createUnpagedChangesPull(
  PastureManager,
  api.PASTURES,
  pastureDtoToModel,
);
