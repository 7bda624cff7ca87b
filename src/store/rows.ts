import type { ActivityTypeId } from '@/constants/activities';
import type { ActivityTrackerCard } from '@/constants/activityTrackerCards';
import type { Row } from '@/database/tableManager';
import type * as session from '@/database/tables/account';
import type * as activityTables from '@/database/tables/activities';
import type * as money from '@/database/tables/finance';
import type { FormEntry } from '@/database/tables/jsonTypes';
import type * as lists from '@/database/tables/lists';
import type * as register from '@/database/tables/ranch';
import type * as schedule from '@/database/tables/schedule';

/**
 * Types of the records in the store: database rows, some of them with additional properties from a
 * query.
 */

export type Animal = Row<typeof register.animal>;
export type Pasture = Row<typeof register.pastures>;
export type CattleGroup = Row<typeof register.cattleGroups>;
export type Worker = Row<typeof register.workers>;
export type EarTagColor = Row<typeof register.earTagColor>;
export type ListValue = Row<typeof lists.enums>;
export type ActivityType = Row<typeof lists.activityType>;
export type Batch = Row<typeof activityTables.batches>;
export type Finance = Row<typeof money.finance>;
export type Notification = Row<typeof schedule.notification>;

/**
 * Names of the tables that contain activities. Excludes `groupMovement` and `observation`, which
 * contain only records of earlier versions.
 */
type ActivityTable = Exclude<
  keyof typeof activityTables,
  'batches' | 'groupMovement' | 'observation'
>;
/** Row of any activity table. */
export type Activity = {
  [Name in ActivityTable]: Row<(typeof activityTables)[Name]>;
}[ActivityTable];

/**
 * Animal in the herd list. If the list was opened for an activity, the optional properties describe
 * earlier activities of the animal.
 */
export type ListedAnimal = Animal & {
  /** Number of animals that match the filter, on all pages. */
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

export type CalvingCow = Animal & {
  dueDate: number | null;
  breedingMethod: string | null;
  breedingActivityDate: number | null;
  lastCalvingDate: number | null;
};

/** Activity that is due, with the animals for which it is due. */
export type TrackedActivity = ActivityTrackerCard & { count: number; animals: Animal[] };

/** Animal with the activity type that is due for it. */
export type AnimalAlert = Animal & { taskTypeDesc: ActivityTypeId };

/**
 * Number of animals that have the same type, sex, status and breeding status. Includes dead and
 * sold animals.
 */
export type HerdCount = Pick<
  Animal,
  'animalTypeId' | 'animalGenderId' | 'animalStatusId' | 'breedStatusId'
> & {
  count: number;
};

/** Record of this phone that the server has rejected. */
export interface RejectedRecord {
  /** Kind of the record, such as the name of an activity or "Animal". A translation key. */
  what: string;
  /** Texts that identify the record: ear tags, a name or an amount. */
  which: string[];
  /** Error message from the server. */
  why: string;
}

/** Batch of activities in the dashboard's list of latest activities. */
export interface LatestActivity {
  /** Local id of one activity of the batch. */
  id: string;
  batchId: number;
  TableName: string;
  sv_id: number;
  activityBatch: string;
  activityTypeId: number;
  activityType: string;
  activityCreatedOn: number;
  /** Number of animals or pastures in the batch. */
  counts: number;
  notes: string | null;
  userId: number | null;
  userName: string | null;
  activityDate: number | null;
}

type TaskRow = Row<typeof schedule.calendars>;
type TaskLink = Pick<Row<typeof schedule.calendarEntity>, 'entityName' | 'entityId' | 'statusId'>;

/** Task with its links to other records. The dates are exact times in ISO format. */
export type Task = Omit<TaskRow, 'dueDate' | 'remindMeDate'> &
  Record<'dueDate' | 'remindMeDate', string> & { children: TaskLink[] };

export type EntityType = Row<typeof lists.entityType>;
export type MaintenanceType = Row<typeof lists.maintenanceType>;
export type FormDefinition = Row<typeof lists.forms>;

export type DashboardPart =
  'latest' | 'alerts' | 'tasks' | 'tracker' | 'calving' | 'milk' | 'dryCows' | 'milking' | 'herd';

/** Result of the last reading of the dashboard's data from the database. */
export interface DashboardRead {
  /**
   * Date, time zone and number of database changes when the data was read. Empty before the first
   * reading.
   */
  readOf: string;
  failed: DashboardPart[];
}

/** Data for one bar of the milk production chart. */
export type MilkFigures = Row<typeof session.dashboardMilkProductionWidget>;

export interface DryCow {
  cattleId: number;
  cattleEarTag: string;
  cattleColorId: number;
  expectedCalvingDate: number;
  /**
   * The last calving date and the lactation dates are strings in UTC, as the database contains
   * them.
   */
  lastCalvingDate: string;
  lactationStartDate: string;
  lactationEndDate: string;
  daysFromToday: number;
}

/**
 * Number of animals whose next milking is due in the same hour. The date and the hour are in UTC.
 */
export interface MilkingTime {
  dueDate: string;
  dueTime: number;
  count: number;
  /** JSON string of an array with `{id, colorCode, visualId}` for each animal. */
  cattle: string;
}

export type Preferences = Row<typeof session.userPreferences>;
/**
 * Database rows with the lists of available reports. Each list is in the property
 * `activitiesReports` or `cattleReports`.
 */
export type ActivityReports = Row<typeof session.activitiesReport>;
export type CattleReports = Row<typeof session.cattleReport>;

/** PDF report that the server is creating for this phone. */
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
   * Reasons for deleting an account. Their `childOptions` are the details from which users choose
   * next.
   */
  feedbackOptions: FeedbackOption[];
}

export interface TutorialCategory {
  categoryTitle: string;
  /** Topics by which users can filter the videos. */
  combinedCategories: string[];
  videos: { id?: number | string; title: string; videoUrl: string; categories: string[] }[];
}

/** Flags that a screen sets before it closes, for the screen to which the user returns. */
export interface BackNavigation {
  isAnimal?: boolean;
  isPasture?: boolean;
}
