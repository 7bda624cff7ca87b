import { z } from 'zod';
import { dayIn } from '../activities/localTime';
import { CLAIMS } from '../catalogue/claims';
import { Download, refuse } from '../http/answer';
import { type Call, get, post } from '../http/endpoint';
import { text } from '../http/values';
import { keepFile } from '../outside/files';
import { knowledgeBase } from '../outside/tutorials';
import {
  ACTIVITY_REPORTS,
  activityTable,
  CATTLE_REPORTS,
  cattleTable,
  type Report,
} from '../reports/reports';
import { spreadsheet } from '../reports/spreadsheet';

const number = z.coerce.number().int();
const firstRow = { PerPage: z.literal('1'), PageNo: z.literal('1') };
const claim = CLAIMS.reports;
/** The application tells its users of this limit. */
const PDF_ANIMALS = 500;

const originOf = (
  { store, timeZone }: Pick<Call, 'store' | 'timeZone'>,
  ranchName: string,
  generatedBy: string,
) => {
  const today = dayIn(timeZone, new Date(store.now()).toISOString()).slice(0, 10);
  return [ranchName, today, generatedBy].filter(Boolean).join(' · ');
};

const asSpreadsheet = (report: Report) =>
  new Download(
    `${report.title}.xlsx`,
    'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
    () => spreadsheet(report),
  );

export const reportEndpoints = [
  get('/activities/get-all-reports', {}, () =>
    ACTIVITY_REPORTS.map((report) => ({ ...report, url: '/activities/reports' })),
  ),
  get('/reports/get-by-category', { query: z.strictObject({ reportTypeId: z.literal('1') }) }, () =>
    CATTLE_REPORTS.map(({ id, name, svgIcon }, index) => ({
      id,
      name,
      svgIcon,
      isNew: false,
      sortOrder: index + 1,
      url: '/report/cattle',
    })),
  ),
  get(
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
  get(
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
  post(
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
        const { pdf } = require('../reports/pdf') as typeof import('../reports/pdf');
        const content = await pdf(report);
        const key = keepFile(store, { name, type: 'application/pdf', content });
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
  get(
    '/common/get-background-job-progress',
    { claim, query: z.strictObject({ jobId: number }) },
    ({ ranch, jobs, query, apiUrl }) => {
      const file = ranch.get('media', query.jobId);
      if (!file) throw refuse(`There is no job ${query.jobId}.`);
      if (file.key) {
        return { queueState: 'Succeeded', jobResult: { URL: `${apiUrl}/media/${file.key}` } };
      }
      // It may have been lost when the back end was ended.
      return { queueState: jobs.isRunning(query.jobId) ? 'Processing' : 'Failed', jobResult: null };
    },
  ),
  get(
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
  get(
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
  get('/common/get-knowledge-base', {}, ({ ranch, apiUrl }) => knowledgeBase(ranch, apiUrl)),
];
