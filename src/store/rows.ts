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

/** The records that screens see: rows as the database gives them, some with what a query adds. */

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

/** Two tables hold only what earlier versions have recorded. */
type ActivityTable = Exclude<
  keyof typeof activityTables,
  'batches' | 'groupMovement' | 'observation'
>;
/** A row of any kind of activity. */
export type Activity = {
  [Name in ActivityTable]: Row<(typeof activityTables)[Name]>;
}[ActivityTable];

/** An animal of the herd list, with what was last done to it when the list is opened for an activity. */
export type ListedAnimal = Animal & {
  /** How many animals meet the filter, over all pages. */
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

/** One activity that is due, with the animals it is due for. */
export type TrackedActivity = ActivityTrackerCard & { count: number; animals: Animal[] };

/** An animal with the activity that it is due for. */
export type AnimalAlert = Animal & { taskTypeDesc: ActivityTypeId };

/** How many animals, dead and sold ones too, have these three alike. */
export type HerdCount = Pick<
  Animal,
  'animalTypeId' | 'animalGenderId' | 'animalStatusId' | 'breedStatusId'
> & {
  count: number;
};

/** Something that was recorded here and that the back end does not take. */
export interface RejectedRecord {
  /** What people call it, as a text of the back end: the name of an activity, "Animal". */
  what: string;
  /** Which it is: tags of animals, a name, an amount. */
  which: string[];
  /** The back end's own words. */
  why: string;
}

/** A batch as the dashboard lists it. */
export interface LatestActivity {
  /** The local id of one of its rows. */
  id: string;
  batchId: number;
  TableName: string;
  sv_id: number;
  activityBatch: string;
  activityTypeId: number;
  activityType: string;
  activityCreatedOn: number;
  /** On how many animals or pastures it was performed. */
  counts: number;
  notes: string | null;
  userId: number | null;
  userName: string | null;
  activityDate: number | null;
}

type TaskRow = Row<typeof schedule.calendars>;
type TaskLink = Pick<Row<typeof schedule.calendarEntity>, 'entityName' | 'entityId' | 'statusId'>;

/** A calendar entry with what it is linked to. Its dates are true instants, as ISO texts. */
export type Task = Omit<TaskRow, 'dueDate' | 'remindMeDate'> &
  Record<'dueDate' | 'remindMeDate', string> & { children: TaskLink[] };

export type EntityType = Row<typeof lists.entityType>;
export type MaintenanceType = Row<typeof lists.maintenanceType>;
export type FormDefinition = Row<typeof lists.forms>;

export type DashboardPart =
  'latest' | 'alerts' | 'tasks' | 'tracker' | 'calving' | 'milk' | 'dryCows' | 'milking' | 'herd';

/** How the dashboard was read from the phone last. */
export interface DashboardRead {
  /** The day, and how often the phone had stored anything. */
  readOf: string;
  failed: DashboardPart[];
}

/** One bar of the milk chart. */
export type MilkFigures = Row<typeof session.dashboardMilkProductionWidget>;

export interface DryCow {
  cattleId: number;
  cattleEarTag: string;
  cattleColorId: number;
  expectedCalvingDate: number;
  /** These are texts of the database, in UTC. */
  lastCalvingDate: string;
  lactationStartDate: string;
  lactationEndDate: string;
  daysFromToday: number;
}

/** The animals whose next milking is due in one hour of one day, both in UTC. */
export interface MilkingTime {
  dueDate: string;
  dueTime: number;
  count: number;
  /** A JSON text of `{id, colorCode, visualId}` for each. */
  cattle: string;
}

export type Preferences = Row<typeof session.userPreferences>;
/** The stored catalogues; each row's field of the same name lists the reports. */
export type ActivityReports = Row<typeof session.activitiesReport>;
export type CattleReports = Row<typeof session.cattleReport>;

/** A report that the back end is writing for this phone. */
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
  /** Why people leave, and what exactly troubled them. */
  feedbackOptions: FeedbackOption[];
}

export interface TutorialCategory {
  categoryTitle: string;
  /** The topics by which its videos are chosen. */
  combinedCategories: string[];
  videos: { id?: number | string; title: string; videoUrl: string; categories: string[] }[];
}

/** Set by a screen before it goes back, for the screen that is returned to. */
export interface BackNavigation {
  isAnimal?: boolean;
  isPasture?: boolean;
}
