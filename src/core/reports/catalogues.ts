import { oneRow } from '@/database/oneRow';
import { activitiesReport, cattleReport } from '@/database/tables/session';
import { api } from '@/services/api';
import { pullWhole } from '../shared/pullWhole';

/** The reports that can be had about activities, and about animals. */
export const ActivityReports = oneRow(activitiesReport);
export const CattleReports = oneRow(cattleReport);

export const pullActivityReports = () =>
  pullWhole(['activitiesReport'], api.GET_ALL_ACTIVITIES_REPORTS(), (writer, activitiesReports) =>
    ActivityReports.set(writer, { activitiesReports }),
  );

export const pullCattleReports = () =>
  pullWhole(['cattleReport'], api.GET_ALL_CATTLE_REPORTS(), (writer, cattleReports) =>
    CattleReports.set(writer, { cattleReports }),
  );
