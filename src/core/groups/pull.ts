import { api } from '@/services/api';
import { pullChanges } from '../shared/pullChanges';
import { groupRow } from './mapping';
import { GroupManager } from './table';

export const pullGroups = pullChanges(GroupManager, api.CATTLE_GROUPS, groupRow);
