import { appendValueToEventDescription } from '@/constants/analyticsEvents';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { downloadFile } from '@/platform/downloadFile';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { api } from '@/services/api';
import { getDownloadAddressAndHeaders } from '@/services/http/httpClient';
import { RequestError, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';

/** A report that the user can download. `name` is the translated name that the user sees. */
export interface Report {
  type: 'cattle' | 'activities';
  id: number;
  name: string;
  /** The path of the report on the server. */
  url: string;
  /** The server id of the activity type, for reports of type 'activities'. */
  activityTypeId?: number;
}

interface Author {
  ranch: string;
  user: string;
}

const { reports: events } = OFFBOARDING_EVENT_INFO;
const onlyFirstRow = { PerPage: 1, PageNo: 1 } as const;

/** The requests and the analytics events for the two types of reports. */
const reportTypes = {
  cattle: {
    sortBy: 'VisualId',
    requestFirstRow: ({ id }: Report) =>
      api.GET_REPORT_CATTLE({ ReportConfigId: id, ...onlyFirstRow, SortBy: 'VisualId' }),
    spreadsheet: ({ id, name }: Report, { ranch, user }: Author) =>
      getDownloadAddressAndHeaders('/report/excel/cattle', {
        skipPagination: 'true',
        reportConfigId: id,
        sortBy: 'VisualId',
        sortDirection: 1,
        reportName: name,
        ranchName: ranch,
        generatedBy: user,
      }),
    analyticsEvents: { pdf: events.cattle_pdf_reports, spreadsheet: events.cattle_excel_reports },
  },
  activities: {
    sortBy: 'EarTag',
    requestFirstRow: ({ id, activityTypeId = 0 }: Report) =>
      api.GET_REPORT_ACTIVITIES({
        ReportConfigId: id,
        activityTypeId,
        ...onlyFirstRow,
        SortBy: 'ActivityDate',
      }),
    spreadsheet: ({ id, name, activityTypeId = 0 }: Report, { ranch, user }: Author) =>
      getDownloadAddressAndHeaders('/activities/reports/download', {
        RanchName: ranch,
        GeneratedBy: user,
        ActivityName: name,
        ActivityTypeId: activityTypeId,
        reportConfigId: id,
        SortBy: 'EarTag',
      }),
    analyticsEvents: {
      pdf: events.activity_pdf_reports,
      spreadsheet: events.activity_excel_reports,
    },
  },
} as const;

/**
 * Returns whether a report can be a PDF. The server exports very long reports only as spreadsheets.
 */
export const canExportAsPdf = async (report: Report): Promise<boolean> =>
  requireSuccess(await reportTypes[report.type].requestFirstRow(report)).result.allowPdfExport;

/** Starts a background job on the server that creates a PDF, and returns the id of the job. */
export async function startPdfJob({ type, id, name, url }: Report): Promise<number> {
  const response = await api.SAVE_REPORT_PDF({
    reportId: id,
    reportName: name,
    url,
    searchFilter: '',
    sortBy: reportTypes[type].sortBy,
    sortDirection: 1,
    filterJson: '{}',
    reportType: '',
    notificationParams: { reportId: id, reportName: name, reportUrl: url, reportType: type },
  });
  return requireSuccess(response).result;
}

const FAILED_STATES = ['Failed', 'Deleted'];

/**
 * Returns the address of the finished PDF report. `failed` is true if the server could not create
 * the PDF. While the server is creating it, there is no address and `failed` is false.
 */
export async function getPdfCreationStatus(
  jobId: number,
): Promise<{ address?: string; failed?: boolean }> {
  const { queueState, jobResult } = requireSuccess(await api.GET_REPORT_PROGRESS({ jobId })).result;
  if (queueState === 'Succeeded') return { address: jobResult?.URL, failed: !jobResult?.URL };
  return { failed: FAILED_STATES.includes(queueState) };
}

/**
 * Returns a valid file name for a report. Replaces characters that have a meaning in file paths.
 */
const toFileName = (name: string, extension: string) =>
  `${
    name
      .replace(/[\\/:*?"<>|\p{Cc}]/gu, '-')
      .replace(/^\.+/, '')
      .trim() || 'Report'
  }.${extension}`;

export async function savePdf({ type, name }: Report, address: string): Promise<void> {
  await downloadFile({ address, name: toFileName(name, 'pdf') });
  getOffBoarding(appendValueToEventDescription(reportTypes[type].analyticsEvents.pdf, name));
}

export async function saveSpreadsheet(report: Report, author: Author): Promise<void> {
  const { type, name } = report;
  // Sends a request only because this renews an expired access token. The platform can't renew the
  // token when it downloads the file.
  await reportTypes[type].requestFirstRow(report).catch((error) => {
    if (!(error instanceof RequestError)) throw error;
  });
  await downloadFile({
    ...reportTypes[type].spreadsheet(report, author),
    name: toFileName(name, 'xlsx'),
  });
  getOffBoarding(
    appendValueToEventDescription(reportTypes[type].analyticsEvents.spreadsheet, name),
  );
}
