import { eventWithValue, OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { saveFile } from '@/platform/saveFile';
import { getOffBoarding } from '@/services/analytics/events';
import { api } from '@/services/api';
import { serverFileRequest } from '@/services/http/client';
import { RequestError, requireSuccess } from '@/services/http/responseEnvelope';

/** A report that somebody wants, under the name by which they know it. */
export interface Report {
  type: 'cattle' | 'activities';
  id: number;
  name: string;
  /** Its place at the back end. */
  url: string;
  /** The kind of activity that it is about. */
  activityTypeId?: number;
}

interface Author {
  ranch: string;
  user: string;
}

const { reports: events } = OFFBOARDING_EVENT_INFO;
const firstRow = { PerPage: 1, PageNo: 1 } as const;

/** How the two sorts of reports are asked for. */
const requests = {
  cattle: {
    sortBy: 'VisualId',
    probe: ({ id }: Report) =>
      api.GET_REPORT_CATTLE({ ReportConfigId: id, ...firstRow, SortBy: 'VisualId' }),
    sheet: ({ id, name }: Report, { ranch, user }: Author) =>
      serverFileRequest('/report/excel/cattle', {
        skipPagination: 'true',
        reportConfigId: id,
        sortBy: 'VisualId',
        sortDirection: 1,
        reportName: name,
        ranchName: ranch,
        generatedBy: user,
      }),
    told: { pdf: events.cattle_pdf_reports, sheet: events.cattle_excel_reports },
  },
  activities: {
    sortBy: 'EarTag',
    probe: ({ id, activityTypeId = 0 }: Report) =>
      api.GET_REPORT_ACTIVITIES({
        ReportConfigId: id,
        activityTypeId,
        ...firstRow,
        SortBy: 'ActivityDate',
      }),
    sheet: ({ id, name, activityTypeId = 0 }: Report, { ranch, user }: Author) =>
      serverFileRequest('/activities/reports/download', {
        RanchName: ranch,
        GeneratedBy: user,
        ActivityName: name,
        ActivityTypeId: activityTypeId,
        reportConfigId: id,
        SortBy: 'EarTag',
      }),
    told: { pdf: events.activity_pdf_reports, sheet: events.activity_excel_reports },
  },
} as const;

/** Very long reports are only to be had as spreadsheets. */
export const canExportAsPdf = async (report: Report): Promise<boolean> =>
  requireSuccess(await requests[report.type].probe(report)).result.allowPdfExport;

/** Has the back end write a PDF, which takes a while, and gives the number of that job. */
export async function requestPdf({ type, id, name, url }: Report): Promise<number> {
  const answer = await api.SAVE_REPORT_PDF({
    reportId: id,
    reportName: name,
    url,
    searchFilter: '',
    sortBy: requests[type].sortBy,
    sortDirection: 1,
    filterJson: '{}',
    reportType: '',
    notificationParams: { reportId: id, reportName: name, reportUrl: url, reportType: type },
  });
  return requireSuccess(answer).result;
}

const FAILED = ['Failed', 'Deleted'];

/** Where the finished PDF is, or that there will be none; neither while it is being written. */
export async function getPdfProgress(
  jobId: number,
): Promise<{ address?: string; failed?: boolean }> {
  const { queueState, jobResult } = requireSuccess(await api.GET_REPORT_PROGRESS({ jobId })).result;
  if (queueState === 'Succeeded') return { address: jobResult?.URL, failed: !jobResult?.URL };
  return { failed: FAILED.includes(queueState) };
}

/** Letters that mean something in a path would lead elsewhere. */
const fileName = (name: string, ending: string) =>
  `${
    name
      .replace(/[\\/:*?"<>|\p{Cc}]/gu, '-')
      .replace(/^\.+/, '')
      .trim() || 'Report'
  }.${ending}`;

export async function savePdf({ type, name }: Report, address: string): Promise<void> {
  await saveFile({ address, name: fileName(name, 'pdf') });
  getOffBoarding(eventWithValue(requests[type].told.pdf, name));
}

export async function saveSpreadsheet(report: Report, author: Author): Promise<void> {
  const { type, name } = report;
  // The platform can't renew an expired token when it fetches the file. This request does.
  await requests[type].probe(report).catch((failure) => {
    if (!(failure instanceof RequestError)) throw failure;
  });
  await saveFile({ ...requests[type].sheet(report, author), name: fileName(name, 'xlsx') });
  getOffBoarding(eventWithValue(requests[type].told.sheet, name));
}
