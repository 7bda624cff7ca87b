import { createSliceReducer } from '../createSliceReducer';
import { appendRecords } from '../listUpdates';
import type { ActivityReports, CattleReports, ReportJob } from '../recordTypes';

interface ReportsState {
  activitiesReports?: ActivityReports;
  cattleReports?: CattleReports;
  pdfReportDetails: ReportJob[];
  /**
   * Id that the push notification service has given to this phone. The server needs it to report a
   * finished PDF file.
   */
  deviceId: string | null;
}

const initial: ReportsState = {
  activitiesReports: undefined,
  cattleReports: undefined,
  pdfReportDetails: [],
  deviceId: null,
};

export const reportsReducer = createSliceReducer(initial, {
  ACTIVITY_REPORTS: (state, { data = state.activitiesReports }) => ({ activitiesReports: data }),
  CATTLE_REPORTS: (state, { data = state.cattleReports }) => ({ cattleReports: data }),
  GET_CATTLE_PDF_REPORTS_SUCCESS: ({ pdfReportDetails }, { reportDetails }) => ({
    pdfReportDetails: appendRecords(pdfReportDetails, reportDetails),
  }),
  UPDATE_CATTLE_PDF_REPORTS_SUCCESS: (_, { reportDetails }) => ({
    pdfReportDetails: reportDetails,
  }),
  SAVE_DEVICE_ID_SUCCESS: (_, { deviceId }) => ({ deviceId }),
  LOGOUT_SUCCESS: () => initial,
});
