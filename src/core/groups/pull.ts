import { api } from '@/services/api';
import { describedRow } from '../shared/described';
import { pullChanges } from '../shared/pullChanges';
import { GroupManager } from './table';

/** Says nothing about deletions: a group that was deleted here stays hidden. */
export const pullGroups = pullChanges(GroupManager, api.CATTLE_GROUPS, describedRow);
