import { api } from '@/services/api';
import { pullChanges } from '../shared/pullChanges';
import { pastureDtoToModel } from './mapping';
import { PastureManager } from './tableManager';

export const pullPastures = pullChanges(PastureManager, api.PASTURES, pastureDtoToModel);
