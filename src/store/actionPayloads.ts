import type { ListKind } from '@/constants/choiceLists';
import type {
  IdAndName,
  Picture,
  User,
  UserPermissionClaim,
} from '@/database/tables/jsonColumnContents';
import {
  ACTION_TYPES,
  type ActionName,
  type AsyncOperation,
  type DatabaseListType,
} from './actionTypes';
import type { AnimalFilters, FinanceFilters } from './defaultListFilters';
import type * as rows from './recordTypes';

interface Tokens {
  token?: string;
  refreshToken?: string;
}

interface Session extends Tokens {
  user?: User;
  ranch?: IdAndName;
  claims?: UserPermissionClaim[];
}

type Lists = Partial<Record<ListKind, rows.ListValue[]>>;

/**
 * Payload of the Redux action `…_SUCCESS`, which reports the success of an operation, by the name
 * of the operation.
 */
interface SuccessPayloads {
  LOGIN: Session;
  GET_INITIALIZED: Session;
  UPDATE_USER_TOKEN: Tokens;
  GET_UPDATED_USER: { data: { result?: User } };
  UPDATE_USER_PROFILE: { fullName: string; ranchName: string };
  GET_CHANNEL_NAME: { sv_id: number; name: string }[];
  GET_LANGUAGE: { data: { result?: rows.Language[] } };
  SELECT_LANGUAGE: rows.Language;

  GET_COMMON_ENUM: Lists;
  ADD_COMMON_ENUM: Lists;
  UPDATE_COMMON_ENUM: Lists;
  DELETE_COMMON_ENUM: Lists;
  GET_CONTACT_US_REASONS: { contactReason: rows.ContactReason[] };

  ADD_RANCH: { ranch: IdAndName };
  GET_PASTURES: { pastures: rows.Pasture[] };
  ADD_PASTURE: { addnewPasture?: rows.Pasture };
  UPDATE_PASTURE: { updatepastures?: rows.Pasture };
  DELETE_PASTURE: { pastures: rows.Pasture[] };
  ASSERT_PASTURE_FILTER: number;
  GET_CATTLE_GROUPS: { cattleGroups: rows.CattleGroup[] };
  ADD_CATTLE_GROUP: { newGroup?: rows.CattleGroup };
  UPDATE_CATTLE_GROUP: { updatedGroup?: rows.CattleGroup };
  DELETE_CATTLE_GROUP: { groups: rows.CattleGroup[] };
  GET_WORKER: { data: rows.Worker[] };
  ADD_WORKER: { addNewWorker?: rows.Worker };
  UPDATE_WORKER: { updatedWorker?: rows.Worker };
  DELETE_WORKER: { workers: rows.Worker[] };
  GET_NAVIGATION: rows.BackNavigationResult;

  ADD_ANIMAL: { animal?: rows.Animal };
  CHART_FILTER: { response: rows.HerdCount[] };
  GET_CALVING_COWS: rows.CowDueForCalving[];
  GET_ACTIVITY_TRACKER: rows.DueActivity[];
  GET_ACTIVITY_ALERT: rows.AnimalAlert[];

  GET_DASHBOARD_LATEST_ACTIVITIES: { data: rows.LatestActivity[] };
  GET_PASTURE_MAINTENANCE_TYPE: { data: rows.MaintenanceType[] };
  ADD_PASTURE_MAINTENANCE_TYPE: { data?: rows.MaintenanceType };
  /** Message that the app shows after an activity was saved. */
  GET_PERFORM_ACTIVITY: string;
  GET_FORM: { data?: rows.FormDefinition };
  UPDATE_FORM: { data?: rows.FormDefinition };

  GET_DASHBOARD_TASK_WIDGET: { data: rows.Task[] };
  /**
   * Number of unread notifications. Undefined if the app has not asked the server for it, for
   * example because there is no connection.
   */
  GET_NOTIFICATION: { totalUnread?: number } | undefined;

  GET_MILK_PRODUCTION_WIDGET: { data: rows.MilkChartBar[] };
  GET_DRY_PERIOD_WIDGET: { data: rows.DryCow[] };
  GET_COWS_READY_FOR_MILKING_WIDGET: { data: rows.CowsToMilkInHour[] };
  GET_CATTLE_PDF_REPORTS: { reportDetails: rows.ReportJob | rows.ReportJob[] };
  UPDATE_CATTLE_PDF_REPORTS: { reportDetails: rows.ReportJob[] };
  GET_KNOWLEDGE_BASE: { data?: rows.TutorialCategory[] };

  UPDATE_USER_PREFERENCES: { data?: rows.Preferences };
  ADD_UPLOAD_MEDIA: Picture | Picture[];
  UPDATE_UPLOAD_MEDIA: readonly Picture[];
  SAVE_DEVICE_ID: { deviceId: string | null };
  NETWORK: { data: boolean };
  /** True while a sync is running. */
  SYNC_LOADER: boolean;
}

/** Data in the Redux actions that do not belong to an asynchronous operation. */
interface SinglePayloads {
  SET_START_TIME: number;
  USER_FIRST_LOGIN: { data: boolean };
  USER_FIRST_LOGIN_REQUEST: { data: boolean };

  ASSERT_FILTERS: Partial<AnimalFilters> | undefined;
  FINANCE_ASSERT_FILTERS: Partial<FinanceFilters> | undefined;
  ASSERT_ANIMAL_LIST: rows.Animal[];
  ASSERT_PASTURE_LIST: rows.Pasture[];

  DASHBOARD_READ: rows.DashboardData;

  SYNC_SUCCESS_SUCCESS: { toast: boolean };
  SYNC_ERROR_SUCCESS: { toast: boolean };
  RECORDS_REFUSED: { by: string; records: rows.RejectedRecord[] };
  /**
   * The parts of the Redux store that the app has saved on the device before it was closed, by
   * name.
   */
  RESTORED: Record<string, object>;
}

/** Lists that Redux actions copy from the database into the store, by the type of the action. */
export interface DatabaseLists {
  EAR_TAG_COLOR: rows.EarTagColor[];
  PASTURE: rows.Pasture[];
  GROUP: rows.CattleGroup[];
  USER_PREFERENCES: rows.Preferences;
  ACTIVITIES_TYPE: rows.ActivityType[];
  WORKER: rows.Worker[];
  CATTLE_REPORTS: rows.CattleReports;
  ACTIVITY_REPORTS: rows.ActivityReports;
  GENERAL_COMMON_ENUM: Lists;
  ACTIVITIES_FROM: rows.FormDefinition[];
  PASTURE_MAINTENANCE_TYPE: rows.MaintenanceType[];
  GET_ENTITY_TYPE: rows.EntityType[];
}

/**
 * Payload of the Redux action `…_SUCCESS` of one operation. `SuccessPayloads` lacks operations
 * whose payload no reducer uses.
 */
export type OperationResult<Name extends AsyncOperation> = Name extends keyof SuccessPayloads
  ? SuccessPayloads[Name]
  : { data?: unknown } | undefined;

/** Data in a Redux action, by the name of the action. */
export type ActionPayload<Name extends ActionName> = Name extends keyof SinglePayloads
  ? SinglePayloads[Name]
  : Name extends DatabaseListType
    ? { data?: DatabaseLists[Name] }
    : Name extends `${infer Stem extends AsyncOperation}_SUCCESS`
      ? OperationResult<Stem>
      : Name extends `${AsyncOperation}_FAILURE`
        ? unknown
        : undefined;

/** Any Redux action of the app, with the exact type of its data. */
export type Action<Name extends ActionName = ActionName> = Name extends ActionName
  ? undefined extends ActionPayload<Name>
    ? { type: (typeof ACTION_TYPES)[Name]; payload?: ActionPayload<Name> }
    : { type: (typeof ACTION_TYPES)[Name]; payload: ActionPayload<Name> }
  : never;

/**
 * Creates a Redux action whose name is only known while the app runs. Write all other actions as
 * objects, so that the compiler checks their data.
 */
export const buildAction = (name: ActionName, payload?: unknown) =>
  ({ type: ACTION_TYPES[name], payload }) as Action;
