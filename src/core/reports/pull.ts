import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';
import { ActivityReportsManager, CattleReports } from './tableManagers';

export const pullActivityReports = () =>
  pullUnpaged(['activitiesReport'], api.GET_ALL_ACTIVITIES_REPORTS(), (writer, activitiesReports) =>
    ActivityReportsManager.set(writer, { activitiesReports }),
  );

export const pullCattleReports = () =>
  pullUnpaged(['cattleReport'], api.GET_ALL_CATTLE_REPORTS(), (writer, cattleReports) =>
    CattleReports.set(writer, { cattleReports }),
  );
