import type { ActivityTypeId } from '@/constants/activityKinds';
import type { ActivityTrackerCard } from '@/constants/activityTrackerCards';
import type { Row } from '@/database/createTableManager';
import type { batches } from '@/database/tables/activityBatches';
import type * as activityTables from '@/database/tables/activityTables';
import type * as register from '@/database/tables/animalsAndRanch';
import type { finance } from '@/database/tables/finance';
import type { FormEntry } from '@/database/tables/jsonColumnContents';
import type * as lists from '@/database/tables/listsAndForms';
import type { notification } from '@/database/tables/notifications';
import type * as reports from '@/database/tables/reportsAndMilkChart';
import type { calendarEntity, calendars, entityType } from '@/database/tables/tasks';
import type { userPreferences } from '@/database/tables/userAndRanchPreferences';

/**
 * Types of the records in the Redux store. Most are rows of the database; some have additional
 * properties that a query has computed.
 */

export type Animal = Row<typeof register.animal>;
export type Pasture = Row<typeof register.pastures>;
export type CattleGroup = Row<typeof register.cattleGroups>;
export type Worker = Row<typeof register.workers>;
export type EarTagColor = Row<typeof register.earTagColor>;
export type ListValue = Row<typeof lists.enums>;
export type ActivityType = Row<typeof lists.activityType>;
export type ActivityBatchRow = Row<typeof batches>;
export type Finance = Row<typeof finance>;
export type Notification = Row<typeof notification>;

/** An activity: a row of any database table that contains activities. */
export type Activity = {
  [Name in keyof typeof activityTables]: Row<(typeof activityTables)[Name]>;
}[keyof typeof activityTables];

/**
 * An animal in the list of animals. If the user has opened the list for recording an activity, the
 * optional properties describe earlier activities of the animal.
 */
export type AnimalListItem = Animal & {
  /**
   * Number of animals that match the filters of the list, including those that are not loaded yet.
   */
  totalCount: number;
  pastureObj?: Pasture;
  activityDate?: number | null;
  activityFormData?: FormEntry[] | null;
  weightDate?: number | null;
  treatmentDate?: number | null;
  breedingDate?: number | null;
  breedingMethod?: string | null;
  CalvingDate?: number | null;
  birthingEaseId?: number | null;
  birthingEase?: string | null;
  pregnancyDuration?: number | null;
};

export type CowDueForCalving = Animal & {
  dueDate: number | null;
  breedingMethod: string | null;
  breedingActivityDate: number | null;
  lastCalvingDate: number | null;
};

/** An activity that is due, with the animals that need it. */
export type DueActivity = ActivityTrackerCard & { count: number; animals: Animal[] };

/** An animal that needs an activity, with the type of this activity. */
export type AnimalAlert = Animal & { taskTypeDesc: ActivityTypeId };

/**
 * Number of animals on the ranch that have the same type, sex, status and breeding status. Dead and
 * sold animals are counted, too.
 */
export type HerdCount = Pick<
  Animal,
  'animalTypeId' | 'animalGenderId' | 'animalStatusId' | 'breedStatusId'
> & {
  count: number;
};

/** A record that this phone has sent and the server has refused. */
export interface RejectedRecord {
  /**
   * Translation key for the kind of the refused record, such as "Animal" or the name of an
   * activity.
   */
  what: string;
  /** Texts by which users recognize the refused record: ear tags, a name or an amount. */
  which: string[];
  /** The server's reason for refusing the record. */
  why: string;
}

/**
 * An entry in the dashboard's list of latest activities. It stands for all activities that were
 * recorded together, for several animals or pastures.
 */
export interface LatestActivity {
  /** Local id of one of the activities that were recorded together. */
  id: string;
  batchId: number;
  TableName: string;
  sv_id: number;
  activityBatch: string;
  activityTypeId: number;
  activityType: string;
  activityCreatedOn: number;
  /** Number of animals or pastures for which the activity was recorded. */
  counts: number;
  notes: string | null;
  userId: number | null;
  userName: string | null;
  activityDate: number | null;
}

type TaskRow = Row<typeof calendars>;
type TaskLink = Pick<Row<typeof calendarEntity>, 'entityName' | 'entityId' | 'statusId'>;

/**
 * A task with its links to animals, workers and other records. The dates contain the exact time in
 * ISO format.
 */
export type Task = Omit<TaskRow, 'dueDate' | 'remindMeDate'> &
  Record<'dueDate' | 'remindMeDate', string> & { children: TaskLink[] };

export type EntityType = Row<typeof entityType>;
export type MaintenanceType = Row<typeof lists.maintenanceType>;
export type FormDefinition = Row<typeof lists.forms>;

export type DashboardPart =
  'latest' | 'alerts' | 'tasks' | 'tracker' | 'calving' | 'milk' | 'dryCows' | 'milking' | 'herd';

/** Data of the dashboard, as the app has last read it from the database. */
export interface DashboardData {
  /**
   * The date, the time zone and the number of database changes at the time when the data was read.
   * If one of them has changed since, the dashboard reads the data again. Empty before the first
   * time.
   */
  readOf: string;
  failed: DashboardPart[];
}

/** The amounts of milk that one bar of the milk production chart shows. */
export type MilkChartBar = Row<typeof reports.dashboardMilkProductionWidget>;

export interface DryCow {
  cattleId: number;
  cattleEarTag: string;
  cattleColorId: number;
  expectedCalvingDate: number;
  /**
   * The last calving date and the lactation dates are texts in UTC, although the database stores
   * dates in milliseconds.
   */
  lastCalvingDate: string;
  lactationStartDate: string;
  lactationEndDate: string;
  daysFromToday: number;
}

/** Number of cows that must be milked in the same hour. The date and the hour are in UTC. */
export interface CowsToMilkInHour {
  dueDate: string;
  dueTime: number;
  count: number;
  /**
   * The cows that must be milked in this hour, as a JSON text: an array with `{id, colorCode,
   * visualId}` for each cow.
   */
  cattle: string;
}

export type Preferences = Row<typeof userPreferences>;
/**
 * Database rows that contain the lists of available reports, in the property `activitiesReports` or
 * `cattleReports`.
 */
export type ActivityReports = Row<typeof reports.activitiesReport>;
export type CattleReports = Row<typeof reports.cattleReport>;

/** A PDF report that the server is still creating for this phone. */
export interface ReportJob {
  pdfReportId: number;
  pdfReportJobId: string;
}

export interface Language {
  id: number;
  name: string;
  locale: string;
}

interface FeedbackOption {
  id: number;
  name: string;
  childOptions: { id: number; name: string }[];
}

export interface ContactReason {
  sv_id: number;
  name: string;
  isHidden: boolean;
  /**
   * A reason for deleting an account. After choosing it, the user chooses one of its details from
   * `childOptions`.
   */
  feedbackOptions: FeedbackOption[];
}

export interface TutorialCategory {
  categoryTitle: string;
  /** Topics by which users can filter the tutorial videos. */
  combinedCategories: string[];
  videos: { id?: number | string; title: string; videoUrl: string; categories: string[] }[];
}

/**
 * What the user has done on a screen that was just closed. The screen that appears next reads these
 * values.
 */
export interface BackNavigationResult {
  isAnimal?: boolean;
  isPasture?: boolean;
}
