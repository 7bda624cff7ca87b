import { createSingleRowTableManager } from '@/database/singleRowTableManager';
import { activitiesReport, cattleReport } from '@/database/tables/accountAndSync';
import { api } from '@/services/api';
import { pullUnpaged } from '../shared/pullUnpaged';

export const ActivityReportsManager = createSingleRowTableManager(activitiesReport);
export const CattleReports = createSingleRowTableManager(cattleReport);

export const pullActivityReports = () =>
  pullUnpaged(['activitiesReport'], api.GET_ALL_ACTIVITIES_REPORTS(), (writer, activitiesReports) =>
    ActivityReportsManager.set(writer, { activitiesReports }),
  );

export const pullCattleReports = () =>
  pullUnpaged(['cattleReport'], api.GET_ALL_CATTLE_REPORTS(), (writer, cattleReports) =>
    CattleReports.set(writer, { cattleReports }),
  );
