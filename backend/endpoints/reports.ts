/*
 * Serves the report lists, the cattle and activity reports as spreadsheets or PDF, and the
 * tutorials. Spreadsheets are returned as the answer to the request itself. A PDF takes longer:
 * its request starts a background job and returns the job id, with which the app asks for progress
 * until a link appears. The media record ties these together, because its id is the job id and its
 * key tells whether the file has been stored.
 */
import { z } from 'zod';
import { toLocalDay } from '../activities/localTime';
import { PERMISSION_CLAIMS } from '../catalogue/permissionClaims';
import { createBadRequestError, FileResponse } from '../http/apiResponsesAndErrors';
import { defineGetEndpoint, definePostEndpoint, type RequestContext } from '../http/defineEndpoint';
import { text } from '../http/valueSchemas';
import { createSpreadsheet } from '../reports/createSpreadsheet';
import {
  ACTIVITY_REPORTS,
  CATTLE_REPORTS,
  createActivityReportRows,
  createCattleReportRows,
  type ReportTable,
} from '../reports/reportTables';
import { storeFile } from '../store/storedFiles';
import { listTutorials } from '../webPages/tutorialPages';

/**
 * Query values arrive as strings, so they are converted first; '12' becomes 12, while '1.5' is
 * refused.
 */
const number = z.coerce.number().int();
/**
 * Both reports that use these fields accept no other page than the first, with one row.
 */
const firstRow = { PerPage: z.literal('1'), PageNo: z.literal('1') };
const claim = PERMISSION_CLAIMS.reports;
/** Maximum number of animals in a PDF report. The app shows this limit to its users. */
const MAX_PDF_ANIMALS = 500;

/**
 * Returns the line below the title of a report, which contains the ranch, the date and the user.
 */
const reportOrigin = (
  { store, timeZone }: Pick<RequestContext, 'store' | 'timeZone'>,
  ranchName: string,
  generatedBy: string,
) => {
  // Takes the day in the time zone of the request, not of the server, and keeps ten characters,
  // the length of a date such as 2024-03-09.
  const today = toLocalDay(timeZone, new Date(store.now()).toISOString()).slice(0, 10);
  // Empty parts are dropped together with their separator: without a ranch name the line reads
  // '2024-03-09 · Ann'.
  return [ranchName, today, generatedBy].filter(Boolean).join(' · ');
};

/**
 * Passes a function instead of finished content, so the spreadsheet is created when FileResponse
 * calls it. The rows in the report have been collected by then.
 */
const asSpreadsheet = (report: ReportTable) =>
  new FileResponse(
    `${report.title}.xlsx`,
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    () => createSpreadsheet(report),
  );

export const reportEndpoints = [
  defineGetEndpoint('/activities/get-all-reports', {}, () =>
    ACTIVITY_REPORTS.map((report) => ({ ...report, url: '/activities/reports' })),
  ),
  defineGetEndpoint(
    '/reports/get-by-category',
    { query: z.strictObject({ reportTypeId: z.literal('1') }) },
    () =>
      CATTLE_REPORTS.map(({ id, name, svgIcon }, index) => ({
        id,
        name,
        svgIcon,
        isNew: false,
        sortOrder: index + 1,
        url: '/report/cattle',
      })),
  ),
  defineGetEndpoint(
    '/report/cattle',
    {
      claim,
      query: z.strictObject({ ReportConfigId: number, ...firstRow, SortBy: z.literal('VisualId') }),
    },
    (request) => {
      // One row of the table is not counted as an animal. 501 rows give a count of 500, which
      // still allows a PDF, and 502 rows give 501, which does not. The lower bound turns the -1 of
      // an empty table into 0.
      const count = Math.max(
        0,
        createCattleReportRows(request, request.query.ReportConfigId).length - 1,
      );
      return { allowPdfExport: count <= MAX_PDF_ANIMALS, count };
    },
  ),
  defineGetEndpoint(
    '/activities/reports',
    {
      claim,
      query: z.strictObject({
        ReportConfigId: number,
        activityTypeId: number,
        ...firstRow,
        SortBy: z.literal('ActivityDate'),
      }),
    },
    () => ({ allowPdfExport: true }),
  ),
  definePostEndpoint(
    '/report/pdf',
    {
      claim,
      body: z.strictObject({
        reportId: z.int(),
        reportName: text,
        url: text,
        searchFilter: z.literal(''),
        sortBy: z.enum(['VisualId', 'EarTag']).nullable(),
        sortDirection: z.literal(1),
        filterJson: z.literal('{}'),
        reportType: z.literal(''),
        notificationParams: z.record(text, z.unknown()),
      }),
    },
    (request) => {
      const { ranch, user, store, accounts, pushService, backgroundJobs, apiUrl, body } = request;
      // The id alone decides the kind of report: if it is not among the activity reports, it is
      // passed on as the id of a cattle report.
      const activity = ACTIVITY_REPORTS.find(({ id }) => id === body.reportId);
      // The rows are collected before the job starts, so the PDF shows the data as it was at the
      // time of the request, even if records change while the job runs.
      const report: ReportTable = {
        title: body.reportName,
        origin: reportOrigin(request, ranch.getOrThrow('ranch', ranch.id).name, user.fullName),
        rows: activity
          ? createActivityReportRows(request, activity.activityTypeId)
          : createCattleReportRows(request, body.reportId),
      };
      const name = `${report.title}.pdf`;
      // The media record is created first because its id is needed as the job id. Its key is
      // filled in by the job once the file is stored.
      const { id: jobId } = ranch.add('media', { fileName: name, key: '' });
      backgroundJobs.start(jobId, async () => {
        // The PDF library takes half a second to load, so it is loaded only when a user requests a
        // PDF report.
        const { createPdf } =
          require('../reports/createPdf') as typeof import('../reports/createPdf');
        const content = await createPdf(report);
        // The order of the next steps matters: the file is stored, then its key is saved, and only
        // then is the user notified. A notification sent earlier could lead to a file or a job
        // result that is not there yet.
        const key = storeFile(store, { name, type: 'application/pdf', content });
        ranch.update('media', jobId, { key });
        pushService.send(accounts.deviceIds({ ranch: ranch.id, user: user.id }), {
          title: body.reportName,
          body: ranch.translate('Your report is ready.'),
          data: {
            navigationRoute: 'ReportsInventory',
            notificationParams: body.notificationParams,
            jobId,
            attachment: { url: `${apiUrl}/media/${key}` },
          },
        });
      });
      // Returned without waiting for the job, whose result the app fetches from
      // /common/get-background-job-progress.
      return jobId;
    },
  ),
  defineGetEndpoint(
    '/common/get-background-job-progress',
    { claim, query: z.strictObject({ jobId: number }) },
    ({ ranch, backgroundJobs, query, apiUrl }) => {
      // The lookup goes through the ranch of the request with the job id, which is the id of the
      // media record added by /report/pdf.
      const file = ranch.get('media', query.jobId);
      if (!file) throw createBadRequestError(`There is no job ${query.jobId}.`);
      // The key is tested before the job's state, so a stored file counts as success even if the
      // job is still busy sending its notification.
      if (file.key) {
        return { queueState: 'Succeeded', jobResult: { URL: `${apiUrl}/media/${file.key}` } };
      }
      // The report's file does not exist yet. If the background job that creates the file is not
      // running either, the job has failed or the server was restarted.
      return {
        queueState: backgroundJobs.isRunning(query.jobId) ? 'Processing' : 'Failed',
        jobResult: null,
      };
    },
  ),
  defineGetEndpoint(
    '/report/excel/cattle',
    {
      claim,
      query: z.strictObject({
        skipPagination: z.literal('true'),
        reportConfigId: number,
        sortBy: z.literal('VisualId'),
        sortDirection: z.literal('1'),
        reportName: text,
        ranchName: text,
        generatedBy: text,
      }),
    },
    (request) => {
      const { reportName: title, ranchName, generatedBy, reportConfigId } = request.query;
      // For spreadsheets the ranch and user names come from the query, while the PDF takes them
      // from the stored records.
      const origin = reportOrigin(request, ranchName, generatedBy);
      return asSpreadsheet({
        title,
        origin,
        rows: createCattleReportRows(request, reportConfigId),
      });
    },
  ),
  defineGetEndpoint(
    '/activities/reports/download',
    {
      claim,
      query: z.strictObject({
        RanchName: text,
        GeneratedBy: text,
        ActivityName: text,
        ActivityTypeId: number,
        reportConfigId: number,
        SortBy: z.literal('EarTag'),
      }),
    },
    (request) => {
      // Here the rows are chosen directly by ActivityTypeId. The PDF request instead looks up the
      // activity type from its report id.
      const { ActivityName: title, RanchName, GeneratedBy, ActivityTypeId } = request.query;
      const origin = reportOrigin(request, RanchName, GeneratedBy);
      return asSpreadsheet({
        title,
        origin,
        rows: createActivityReportRows(request, ActivityTypeId),
      });
    },
  ),
  defineGetEndpoint('/common/get-knowledge-base', {}, ({ ranch, apiUrl }) =>
    listTutorials(ranch, apiUrl),
  ),
];
