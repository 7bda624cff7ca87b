import { z } from 'zod';
import { toLocalDay } from '../activities/localTime';
import { CLAIMS } from '../catalogue/claims';
import { getEndpoint, postEndpoint, type RequestContext } from '../http/endpoint';
import { apiError, FileResponse } from '../http/response';
import { text } from '../http/valueSchemas';
import { storeFile } from '../outside/storedFiles';
import { knowledgeBase } from '../outside/tutorials';
import {
  ACTIVITY_REPORTS,
  activityTable,
  CATTLE_REPORTS,
  cattleTable,
  type Report,
} from '../reports/reports';
import { createSpreadsheet } from '../reports/spreadsheet';

const number = z.coerce.number().int();
const firstRow = { PerPage: z.literal('1'), PageNo: z.literal('1') };
const claim = CLAIMS.reports;
/** The application tells its users of this limit. */
const PDF_ANIMALS = 500;

const originOf = (
  { store, timeZone }: Pick<RequestContext, 'store' | 'timeZone'>,
  ranchName: string,
  generatedBy: string,
) => {
  const today = toLocalDay(timeZone, new Date(store.now()).toISOString()).slice(0, 10);
  return [ranchName, today, generatedBy].filter(Boolean).join(' · ');
};

const asSpreadsheet = (report: Report) =>
  new FileResponse(
    `${report.title}.xlsx`,
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    () => createSpreadsheet(report),
  );

export const reportEndpoints = [
  getEndpoint('/activities/get-all-reports', {}, () =>
    ACTIVITY_REPORTS.map((report) => ({ ...report, url: '/activities/reports' })),
  ),
  getEndpoint(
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
  getEndpoint(
    '/report/cattle',
    {
      claim,
      query: z.strictObject({ ReportConfigId: number, ...firstRow, SortBy: z.literal('VisualId') }),
    },
    (call) => {
      const count = Math.max(0, cattleTable(call, call.query.ReportConfigId).length - 1);
      return { allowPdfExport: count <= PDF_ANIMALS, count };
    },
  ),
  getEndpoint(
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
  postEndpoint(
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
    (call) => {
      const { ranch, user, store, accounts, pushes, jobs, apiUrl, body } = call;
      const activity = ACTIVITY_REPORTS.find(({ id }) => id === body.reportId);
      const report: Report = {
        title: body.reportName,
        origin: originOf(call, ranch.existing('ranch', ranch.id).name, user.fullName),
        rows: activity
          ? activityTable(call, activity.activityTypeId)
          : cattleTable(call, body.reportId),
      };
      const name = `${report.title}.pdf`;
      const { id: jobId } = ranch.add('media', { fileName: name, key: '' });
      jobs.start(jobId, async () => {
        // It takes half a second to load, which nobody else should pay.
        const { createPdf } = require('../reports/pdf') as typeof import('../reports/pdf');
        const content = await createPdf(report);
        const key = storeFile(store, { name, type: 'application/pdf', content });
        ranch.change('media', jobId, { key });
        pushes.send(accounts.devices({ ranch: ranch.id, user: user.id }), {
          title: body.reportName,
          body: ranch.say('Your report is ready.'),
          data: {
            navigationRoute: 'ReportsInventory',
            notificationParams: body.notificationParams,
            jobId,
            attachment: { url: `${apiUrl}/media/${key}` },
          },
        });
      });
      return jobId;
    },
  ),
  getEndpoint(
    '/common/get-background-job-progress',
    { claim, query: z.strictObject({ jobId: number }) },
    ({ ranch, jobs, query, apiUrl }) => {
      const file = ranch.get('media', query.jobId);
      if (!file) throw apiError(`There is no job ${query.jobId}.`);
      if (file.key) {
        return { queueState: 'Succeeded', jobResult: { URL: `${apiUrl}/media/${file.key}` } };
      }
      // It may have been lost when the back end was ended.
      return { queueState: jobs.isRunning(query.jobId) ? 'Processing' : 'Failed', jobResult: null };
    },
  ),
  getEndpoint(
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
    (call) => {
      const { reportName: title, ranchName, generatedBy, reportConfigId } = call.query;
      const origin = originOf(call, ranchName, generatedBy);
      return asSpreadsheet({ title, origin, rows: cattleTable(call, reportConfigId) });
    },
  ),
  getEndpoint(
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
    (call) => {
      const { ActivityName: title, RanchName, GeneratedBy, ActivityTypeId } = call.query;
      const origin = originOf(call, RanchName, GeneratedBy);
      return asSpreadsheet({ title, origin, rows: activityTable(call, ActivityTypeId) });
    },
  ),
  getEndpoint('/common/get-knowledge-base', {}, ({ ranch, apiUrl }) =>
    knowledgeBase(ranch, apiUrl),
  ),
];
