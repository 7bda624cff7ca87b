import type { Named, Picture, User } from '@/database/tables/types';
import type { SyncedTable } from '@/database/watermarks';
import type { Language } from '@/store/slices/user';
import type {
  ActivityAnswer,
  ActivityBody,
  ActivityRecord,
  AnimalRecord,
  BatchRecord,
  Credentials,
  NewAccount,
  Page,
  SignIn,
  Since,
  SocialSignIn,
  TakenInvitation,
  TokenPair,
} from './records';

/** One operation of the back end: its path, what it is given and what its `result` holds. */
export interface Endpoint<Given = unknown, Result = unknown> {
  method: 'GET' | 'POST';
  path: string;
  /** Only types; never set. */
  given?: Given;
  result?: Result;
}

const get = <Given = unknown, Result = unknown>(path: string): Endpoint<Given, Result> => ({
  method: 'GET',
  path,
});
const post = <Given = unknown, Result = unknown>(path: string): Endpoint<Given, Result> => ({
  method: 'POST',
  path,
});

/** Names and paths stand as the back end wrote them. */
export const endpoints = {
  LOGIN: post<Credentials, SignIn>('/account/login'),
  LOGOUT: post<{ deviceId: string }>('/account/logout'),
  SOCIAL_LOGIN: post<SocialSignIn, SignIn>('/account/social-login'),
  SIGNUP: post<NewAccount, SignIn>('/account/register'),
  FORGOT_PASSWORD: post<{ email: string }>('/account/forget-password/apps-flyer-v2'),
  EMAIL_ALREADY_EXSIT: post<{ email: string }>('/account/email-exist'),
  CONFIRM_EMAIL: get<{ token: string; userId: string }>('/account/confirm'),
  GET_USER: get<{ platformTypeId: number }, User>('/account/user'),
  CHANGE_PASSWORD: post<{ password: string }>('/account/changePassword'),
  RESET_PASSWORD: post<{ password: string }>('/account/reset-password'),
  REFRESH_TOKEN: post<{ accessToken: string; refreshToken: string }, TokenPair>('/account/refresh'),
  WORKER_SIGNUP: post<TakenInvitation, SignIn>('/account/worker/confirm'),
  REGISTER_TOKEN: post('/account/register-token'),
  GET_LANGUAGE: get<void, Language[]>('/common/language'),
  EDIT_USER: post('/account/edit/user'),
  GET_CHANNEL_NAME: get<void, Named[]>('/common/Channels'),
  CATTLE_GROUPS: get('/common/cattle-groups'),
  PASTURES: get('/common/pastures'),
  ADD_PASTURE: post('/common/pastures/add'),
  UPDATE_PASTURE: post('/common/pastures/update'),
  DELETE_PASTURE: post('/common/pastures/remove'),
  DELETE_GROUP: post('common/cattle-groups/remove'),
  ADD_RANCH: post('/common/ranches/add'),
  ADD_ANIMAL: post('/animals/add'),
  DELETE_ANIMAL: post('/animals/remove'),
  FILTER_ANIMALS: get<Page & { ModifiedOn: string }, { animals: AnimalRecord[] }>(
    '/animals?SortBy=modifiedOn&SortDirection=0',
  ),
  GET_ANIMAL_BY_ID: get('/animals/view'),
  GET_RANCH: get('/common/ranches'),
  GET_EAR_TAG_COLOR: get('common/get-eartag-colors'),
  UPDATE_ANIMAL: post('/animals/update'),
  TRANSLATION_MOBILE: get<void, Record<string, string>>('/translation/mobile'),
  ADD_CATTLE_GROUP: post('/common/cattle-groups/add'),
  UPDATE_CATTLE_GROUP: post('/common/cattle-groups/edit'),
  UPDATE_ANIMAL_PERFORMING_ACITIVITY: post('/animals/bulkUpdate'),
  GET_ACTIVITIES: get<Page & Since, { activites: ActivityRecord[]; total: number }>('/activities'),
  GET_BATCHES: get<Since, BatchRecord[]>('/common/Batch-Activiy'),
  ADD_PASTURE_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/pasture-movement'),
  ADD_GROUP_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/group-movement'),
  ADD_TREATMENT_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/treatment'),
  ADD_BREEDING_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/breeding'),
  ADD_PREGNANCY_CHECK_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/pregnancy-check'),
  ADD_WEANING_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/weaning'),
  ADD_YEARLING_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/yearling'),
  ADD_WEIGHT_MEASUREMENT_ACTIVITY: post<ActivityBody, ActivityAnswer>(
    '/activities/weight-measurement',
  ),
  ADD_SALE_MANAGEMENT_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/sale'),
  ADD_CALVING_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/calving'),
  DEAD_ANIMAL_RECORD_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/dead-animal-record'),
  ADD_CASTRATION_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/castration'),
  ADD_PROMOTE_TO_BULL_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/promotion'),
  ADD_PROMOTE_TO_COW_ACTIVITY: post<ActivityBody, ActivityAnswer>('/activities/promotion'),
  GET_WORKER: get('/account/workers'),
  ADD_WORKER: post('/account/add/worker/apps-flyer-v2'),
  EDIT_WORKER: post('/account/edit/user'),
  RESEND_WORKER_INVITE: post('/account/worker/resend-invite'),
  DELETE_WORKER: post('/account/delete-user'),
  GET_CONTACT_US_REASONS: get('/FeedbackForm/reasons'),
  SUBMIT_CONTACT_US_FORM: post('/FeedbackForm/save'),
  GET_FINANCE: get('/finance/report?SortBy=ModifiedOn&SortDirection=0'),
  GET_FINANCE_TYPES_DETAILS: get('/finance/finance-type-details'),
  ADD_FINANCE_DETAILS: post('/finance/add-finance-details'),
  ADD_FINANCE: post('/finance/add-edit'),
  DELETE_FINANCE: post('/finance/delete'),
  GET_RANCH_PREFERENCES: get('/account/ranch/preferences'),
  UPDATE_RANCE_PREFERENCES: post('/account/ranch/preferences'),
  ADD_MAINTENANCE_TYPE: post('/common/activity-maintenance-types/add'),
  GET_MAINTENANCE_TYPES: get('/common/activity-maintenance-types'),
  ADD_PASTURE_MAINTENANCE_ACTIVITY: post<ActivityBody, ActivityAnswer>(
    '/activities/pasture-maintenance',
  ),
  GET_ALL_ACTIVITIES_REPORTS: get('/activities/get-all-reports'),
  GET_DOWNLOAD_REPORT: get('/activities/reports/download'),
  GET_ALL_CATTLE_REPORTS: get('/reports/get-by-category?&reportTypeId=1'),
  ADD_DEVICE_ID: post<{ deviceId: string; platform: 'android' | 'ios' }>(
    '/account/add-device-detail',
  ),
  SAVE_REPORT_PDF: post('/report/pdf'),
  GET_REPORT_PROGRESS: get('/common/get-background-job-progress'),
  GET_CATTLE_DOWNLOAD_REPORT: get('/report/excel/cattle'),
  ADD_NEW_ACTIVITY_FORM: post<ActivityBody, ActivityAnswer>('/activities/perform'),
  GET_FORM: get('/form'),
  GET_COMMON_ENUMS: get('enums'),
  GET_ACTIVITIES_TYPE: get('/activities-types'),
  GET_REPORT_CATTLE: get('report/cattle'),
  GET_REPORT_ACTIVITIES: get('activities/reports'),
  GET_NOTIFICATION: get(
    'notification/listing?SortBy=ModifiedOn&SortDirection=0&IncludeUserGenerated=true',
  ),
  UPDATE_NOTIFICATION_STATUS: post('notification/updateStatus'),
  GET_ALL_TASK: get('task/get-all?SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true'),
  UPDATE_CALENDER_ENTITY: post('task-morph-status/edit'),
  GET_ENTITY_TYPES: get('entity-types/get-all'),
  CALENDAR_TASK_ADD_EDIT: post('task/add-edit'),
  CALENDAR_TASK_ADD_DELETE: post('task/delete'),
  ADD_NEW_COMMON_ENUM: post('enums/view-or-create'),
  UPDATE_COMMON_ENUM: post('enums/add'),
  DELETE_COMMON_ENUM: post('enums/delete'),
  OFFLINE_SYNC_CHECK: post<{ offlineSyncUpdates: SyncedTable[] }, string[]>(
    '/common/offline-sync-check',
  ),
  GET_KNOWLEDGE_BASE: get('/common/get-knowledge-base'),
  GET_MILK_PRODUCTION_WIDGET: get('/dashboard/widget/all-milking-widget'),
  MEDIA_UPLOAD: post<FormData, Picture[]>('/common/upload-media'),
} as const;
