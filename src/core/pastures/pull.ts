import { api } from '@/services/api';
import { createChangesPull } from '../shared/createChangesPull';
import { pastureDtoToModel } from './mapping';
import { PastureManager } from './tableManager';

export const pullPastures = createChangesPull(PastureManager, api.PASTURES, pastureDtoToModel);
