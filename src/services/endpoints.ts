import type { ListKind } from '@/constants/choiceLists';
import type { TableSyncTime } from '@/database/pullWatermarks';
import type {
  ActivityReportRecord,
  CattleReportRecord,
  IdAndName,
  Picture,
  Preference,
  User,
} from '@/database/tables/jsonColumnContents';
import type { Language } from '@/store/recordTypes';
import type {
  ActivityBody,
  ActivityRecord,
  ActivityResponse,
  ActivityTypeRecord,
  AnimalBody,
  AnimalRecord,
  BatchRecord,
  IdempotencyKey,
  ModifiedSinceQuery,
  PageQuery,
  SignInRequest,
  SignInResponse,
  SignUpRequest,
  SocialSignInRequest,
  TokenPair,
  WorkerSignUpRequest,
} from './apiTypes';
import type {
  DescribedRecord,
  EarTagColorRecord,
  FinanceBody,
  FinanceDetailRecord,
  FinanceOptionLists,
  FinanceRecord,
  FinanceResponse,
  FormRecord,
  GroupBody,
  GroupRecord,
  ListRecord,
  ListValueChange,
  ListValueDeletion,
  ListValueRecord,
  ListValueSearch,
  NewFinanceDetail,
  NewWorker,
  PastureBody,
  PastureRecord,
  PreferenceChange,
  ProfileBody,
  WorkerBody,
  WorkerRecord,
} from './ranchApiTypes';
import type {
  ContactReasonRecord,
  JobProgress,
  MilkProductionRecord,
  PdfReportRequest,
  ReportAvailability,
  ReportAvailabilityQuery,
  VideoCategory,
} from './reportsVideosAndFeedbackApiTypes';
import type {
  EntityTypeRecord,
  NotificationRecord,
  TaskBody,
  TaskLinkBody,
  TaskRecord,
} from './taskApiTypes';

/**
 * Address of one kind of request to the server, with the types of the data that the app sends and
 * receives.
 */
export interface Endpoint<Input = unknown, Result = unknown> {
  method: 'GET' | 'POST';
  path: string;
  /**
   * Tells the compiler the types of a request's input and result. Both properties exist only for
   * the compiler and never have a value.
   */
  input?: Input;
  result?: Result;
}

const get = <Input, Result = null>(path: string): Endpoint<Input, Result> => ({
  method: 'GET',
  path,
});
const post = <Input, Result = null>(path: string): Endpoint<Input, Result> => ({
  method: 'POST',
  path,
});

/**
 * All kinds of requests to the server. Names and addresses are spelled as the server spells them.
 */
export const endpoints = {
  LOGIN: post<SignInRequest, SignInResponse>('/account/login'),
  LOGOUT: post<{ deviceId: string | null }>('/account/logout'),
  SOCIAL_LOGIN: post<SocialSignInRequest, SignInResponse>('/account/social-login'),
  SIGNUP: post<SignUpRequest, SignInResponse>('/account/register'),
  FORGOT_PASSWORD: post<{ email: string }>('/account/forget-password/apps-flyer-v2'),
  EMAIL_ALREADY_EXSIT: post<{ email: string }>('/account/email-exist'),
  CONFIRM_EMAIL: get<{ token: string; userId: string }>('/account/confirm'),
  GET_USER: get<{ platformTypeId: number }, User>('/account/user'),
  CHANGE_PASSWORD: post<{ password: string }>('/account/changePassword'),
  RESET_PASSWORD: post<{ password: string }>('/account/reset-password'),
  REFRESH_TOKEN: post<{ accessToken: string; refreshToken: string }, TokenPair>('/account/refresh'),
  WORKER_SIGNUP: post<WorkerSignUpRequest, SignInResponse>('/account/worker/confirm'),
  REGISTER_TOKEN: post<{ token: string; platform: 'android' | 'ios' }>('/account/register-token'),
  GET_LANGUAGE: get<void, Language[]>('/common/language'),
  EDIT_USER: post<ProfileBody>('/account/edit/user'),
  GET_CHANNEL_NAME: get<void, IdAndName[]>('/common/Channels'),
  CATTLE_GROUPS: get<ModifiedSinceQuery, GroupRecord[]>('/common/cattle-groups'),
  PASTURES: get<ModifiedSinceQuery, PastureRecord[]>('/common/pastures'),
  ADD_PASTURE: post<PastureBody, PastureRecord>('/common/pastures/add'),
  UPDATE_PASTURE: post<PastureBody & { id: number }, PastureRecord>('/common/pastures/update'),
  DELETE_PASTURE: post<{ id: number; pastureId: number }>('/common/pastures/remove'),
  DELETE_GROUP: post<{ id: number; groupId: number }>('common/cattle-groups/remove'),
  ADD_RANCH: post<{ name: string }, DescribedRecord>('/common/ranches/add'),
  ADD_ANIMAL: post<AnimalBody, AnimalRecord>('/animals/add'),
  DELETE_ANIMAL: post<number>('/animals/remove'),
  FILTER_ANIMALS: get<PageQuery & ModifiedSinceQuery, { animals: AnimalRecord[] }>(
    '/animals?SortBy=modifiedOn&SortDirection=0',
  ),
  GET_ANIMAL_BY_ID: get<{ id: number }, AnimalRecord>('/animals/view'),
  GET_RANCH: get<void, DescribedRecord[]>('/common/ranches'),
  GET_EAR_TAG_COLOR: get<void, { colors: EarTagColorRecord[]; defaultColor: { id: number } }>(
    'common/get-eartag-colors',
  ),
  UPDATE_ANIMAL: post<AnimalBody & { id: number }, AnimalRecord>('/animals/update'),
  TRANSLATION_MOBILE: get<void, Record<string, string>>('/translation/mobile'),
  ADD_CATTLE_GROUP: post<GroupBody & IdempotencyKey, GroupRecord>('/common/cattle-groups/add'),
  UPDATE_CATTLE_GROUP: post<GroupBody & { id: number }, GroupRecord>('/common/cattle-groups/edit'),
  UPDATE_ANIMAL_PERFORMING_ACITIVITY:
    post<{ id: number; pastureId: number }[]>('/animals/bulkUpdate'),
  GET_ACTIVITIES: get<
    PageQuery & ModifiedSinceQuery,
    { activites: ActivityRecord[]; total: number }
  >('/activities'),
  GET_BATCHES: get<ModifiedSinceQuery, BatchRecord[]>('/common/Batch-Activiy'),
  ADD_PASTURE_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/pasture-movement'),
  ADD_GROUP_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/group-movement'),
  ADD_TREATMENT_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/treatment'),
  ADD_BREEDING_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/breeding'),
  ADD_PREGNANCY_CHECK_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/pregnancy-check'),
  ADD_WEANING_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/weaning'),
  ADD_YEARLING_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/yearling'),
  ADD_WEIGHT_MEASUREMENT_ACTIVITY: post<ActivityBody, ActivityResponse>(
    '/activities/weight-measurement',
  ),
  ADD_SALE_MANAGEMENT_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/sale'),
  ADD_CALVING_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/calving'),
  DEAD_ANIMAL_RECORD_ACTIVITY: post<ActivityBody, ActivityResponse>(
    '/activities/dead-animal-record',
  ),
  ADD_CASTRATION_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/castration'),
  ADD_PROMOTE_TO_BULL_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/promotion'),
  ADD_PROMOTE_TO_COW_ACTIVITY: post<ActivityBody, ActivityResponse>('/activities/promotion'),
  GET_WORKER: get<PageQuery & ModifiedSinceQuery, { users: WorkerRecord[]; total: number }>(
    '/account/workers',
  ),
  ADD_WORKER: post<NewWorker, WorkerRecord>('/account/add/worker/apps-flyer-v2'),
  EDIT_WORKER: post<WorkerBody, WorkerRecord>('/account/edit/user'),
  RESEND_WORKER_INVITE: post<{ userId: number }>('/account/worker/resend-invite'),
  DELETE_WORKER: post<{ email: string }>('/account/delete-user'),
  GET_CONTACT_US_REASONS: get<void, ContactReasonRecord[]>('/FeedbackForm/reasons'),
  SUBMIT_CONTACT_US_FORM: post<FormData>('/FeedbackForm/save'),
  GET_FINANCE: get<PageQuery & ModifiedSinceQuery, { rows: FinanceRecord[] }>(
    '/finance/report?SortBy=ModifiedOn&SortDirection=0',
  ),
  GET_FINANCE_TYPES_DETAILS: get<void, FinanceOptionLists>('/finance/finance-type-details'),
  ADD_FINANCE_DETAILS: post<NewFinanceDetail, FinanceDetailRecord>('/finance/add-finance-details'),
  ADD_FINANCE: post<FinanceBody, FinanceResponse>('/finance/add-edit'),
  DELETE_FINANCE: post<{ ids: number[] }>('/finance/delete'),
  GET_RANCH_PREFERENCES: get<void, Preference[]>('/account/ranch/preferences'),
  UPDATE_RANCE_PREFERENCES: post<PreferenceChange[]>('/account/ranch/preferences'),
  ADD_MAINTENANCE_TYPE: post<{ name: string; description: string }, DescribedRecord>(
    '/common/activity-maintenance-types/add',
  ),
  GET_MAINTENANCE_TYPES: get<ModifiedSinceQuery, DescribedRecord[]>(
    '/common/activity-maintenance-types',
  ),
  ADD_PASTURE_MAINTENANCE_ACTIVITY: post<ActivityBody, ActivityResponse>(
    '/activities/pasture-maintenance',
  ),
  GET_ALL_ACTIVITIES_REPORTS: get<void, ActivityReportRecord[]>('/activities/get-all-reports'),
  GET_DOWNLOAD_REPORT: get<Record<string, string>>('/activities/reports/download'),
  GET_ALL_CATTLE_REPORTS: get<void, CattleReportRecord[]>(
    '/reports/get-by-category?&reportTypeId=1',
  ),
  ADD_DEVICE_ID: post<{ deviceId: string; platform: 'android' | 'ios' }>(
    '/account/add-device-detail',
  ),
  SAVE_REPORT_PDF: post<PdfReportRequest, number>('/report/pdf'),
  GET_REPORT_PROGRESS: get<{ jobId: number }, JobProgress>('/common/get-background-job-progress'),
  GET_CATTLE_DOWNLOAD_REPORT: get<Record<string, string>>('/report/excel/cattle'),
  ADD_NEW_ACTIVITY_FORM: post<ActivityBody, ActivityResponse>('/activities/perform'),
  GET_FORM: get<void, FormRecord[]>('/form'),
  GET_COMMON_ENUMS: get<{ Enums: ListKind[] }, ListRecord[]>('enums'),
  GET_ACTIVITIES_TYPE: get<void, { activityTypes: ActivityTypeRecord[] }[]>('/activities-types'),
  GET_REPORT_CATTLE: get<ReportAvailabilityQuery, ReportAvailability>('report/cattle'),
  GET_REPORT_ACTIVITIES: get<
    ReportAvailabilityQuery & { activityTypeId: number },
    ReportAvailability
  >('activities/reports'),
  GET_NOTIFICATION: get<
    PageQuery & ModifiedSinceQuery,
    { notifications: NotificationRecord[]; totalUnread: number }
  >('notification/listing?SortBy=ModifiedOn&SortDirection=0&IncludeUserGenerated=true'),
  UPDATE_NOTIFICATION_STATUS: post<
    { id?: number; frontendBatchId?: string },
    { frontendBatchId: string } | null
  >('notification/updateStatus'),
  GET_ALL_TASK: get<PageQuery & ModifiedSinceQuery, { tasks: TaskRecord[] }>(
    'task/get-all?SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true',
  ),
  UPDATE_CALENDER_ENTITY: post<TaskLinkBody, { frontendBatchId: string }>('task-morph-status/edit'),
  GET_ENTITY_TYPES: get<void, { entityTypes: EntityTypeRecord[] }>('entity-types/get-all'),
  CALENDAR_TASK_ADD_EDIT: post<TaskBody, { frontendBatchId: string; taskMorphs: TaskRecord }>(
    'task/add-edit',
  ),
  CALENDAR_TASK_ADD_DELETE: post<{ taskIds: number[]; frontendBatchId: string }, string>(
    'task/delete',
  ),
  ADD_NEW_COMMON_ENUM: post<ListValueSearch, ListRecord[]>('enums/view-or-create'),
  UPDATE_COMMON_ENUM: post<ListValueChange, ListValueRecord>('enums/add'),
  DELETE_COMMON_ENUM: post<ListValueDeletion>('enums/delete'),
  OFFLINE_SYNC_CHECK: post<{ offlineSyncUpdates: TableSyncTime[] }, string[]>(
    '/common/offline-sync-check',
  ),
  GET_KNOWLEDGE_BASE: get<void, VideoCategory[]>('/common/get-knowledge-base'),
  GET_MILK_PRODUCTION_WIDGET: get<void, { data: { milkingWidgetDtos: MilkProductionRecord[] }[] }>(
    '/dashboard/widget/all-milking-widget',
  ),
  MEDIA_UPLOAD: post<FormData, Picture[]>('/common/upload-media'),
} as const;
