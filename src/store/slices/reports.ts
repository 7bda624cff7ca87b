import type { Row } from '@/database/tableManager';
import type { activitiesReport, cattleReport } from '@/database/tables/session';
import { append } from '../lists';
import { createSlice, load, reload } from '../slice';

/** A report that the back end is writing for this phone. */
export interface ReportJob {
  pdfReportId: number;
  pdfReportJobId: string;
}

interface ReportsState {
  loading: boolean;
  /** The stored catalogues; each row's field of the same name lists the reports. */
  activitiesReports?: Row<typeof activitiesReport>;
  cattleReports?: Row<typeof cattleReport>;
  pdfReportDetails: ReportJob[];
  /** What the push service calls this phone. */
  deviceId: string | null;
}

const initial: ReportsState = {
  // The screen waits from the first moment for what the start-up brings.
  loading: true,
  activitiesReports: undefined,
  cattleReports: undefined,
  pdfReportDetails: [],
  deviceId: null,
};

export const reportsReducer = createSlice(
  initial,
  load('GET_ACTIVITIES_REPORTS', { flag: 'loading', into: 'activitiesReports', from: 'data' }),
  load('GET_CATTLE_REPORTS', { flag: 'loading', into: 'cattleReports', from: 'data' }),
  load('GET_CATTLE_PDF_REPORTS', {
    flag: 'loading',
    into: 'pdfReportDetails',
    from: 'reportDetails',
    joins: append,
  }),
  load('UPDATE_CATTLE_PDF_REPORTS', {
    flag: 'loading',
    into: 'pdfReportDetails',
    from: 'reportDetails',
  }),
  load('SAVE_DEVICE_ID', { flag: 'loading', into: 'deviceId', from: 'deviceId' }),
  reload({ CATTLE_REPORTS: 'cattleReports', ACTIVITY_REPORTS: 'activitiesReports' }, 'loading'),
  { LOGOUT_SUCCESS: () => ({ ...initial, loading: false }) },
);
