import { append } from '../lists';
import type { ActivityReports, CattleReports, ReportJob } from '../rows';
import { createSlice, load, reload } from '../slice';

interface ReportsState {
  loading: boolean;
  activitiesReports?: ActivityReports;
  cattleReports?: CattleReports;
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
  load('GET_CATTLE_PDF_REPORTS', 'loading', ({ pdfReportDetails }, { reportDetails }) => ({
    pdfReportDetails: append(pdfReportDetails, reportDetails),
  })),
  load('UPDATE_CATTLE_PDF_REPORTS', 'loading', (_, { reportDetails }) => ({
    pdfReportDetails: reportDetails,
  })),
  load('SAVE_DEVICE_ID', 'loading', (_, { deviceId }) => ({ deviceId })),
  reload({ CATTLE_REPORTS: 'cattleReports', ACTIVITY_REPORTS: 'activitiesReports' }, 'loading'),
  { LOGOUT_SUCCESS: () => ({ ...initial, loading: false }) },
);
