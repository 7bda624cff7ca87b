import { createSingleRowTableManager } from '@/database/singleRowTableManager';
import { activitiesReport, cattleReport } from '@/database/tables/reportsAndMilkChart';

export const ActivityReportsManager = createSingleRowTableManager(activitiesReport);

export const CattleReports = createSingleRowTableManager(cattleReport);
