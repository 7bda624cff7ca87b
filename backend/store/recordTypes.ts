import type { EntryPrecedence } from '../activities/animalFieldPrecedence';
import type { ListKind } from '../catalogue/defaultOptionLists';
import type { PermissionClaim } from '../catalogue/permissionClaims';

/**
 * Types of the records that the server stores as JSON in its database. In all records, an id of 0
 * or an empty text means that there is no value.
 */

/** Default values for the fields of an animal. */
export const DEFAULT_ANIMAL = {
  visualId: '',
  eid: '',
  name: '',
  notes: '',
  animalTypeId: 0,
  animalGenderId: 0,
  animalStatusId: 1,
  breedId: 0,
  breedStatusId: 0,
  animalConceptionTypeId: 0,
  animalOwnershipTypeId: 0,
  castrationTypeId: 0,
  pastureId: 0,
  colorId: 0,
  sireId: 0,
  damId: 0,
  financeVendorId: 0,
  birthDate: '',
  weaningDate: '',
  yearlingDate: '',
  castrationDate: '',
  deathCauseDate: '',
  purchaseDate: '',
  expectedCalvingDate: '',
  lastCalvingDate: '',
  weight: 0,
  birthWeight: 0,
  weaningWeight: 0,
  yearlingWeight: 0,
  purchaseWeight: 0,
  purchasePrice: 0,
  ownersName: '',
  cattleGroupIds: [] as number[],
  deathCauseIds: [] as number[],
  mediaIds: [] as number[],
};

export type Animal = typeof DEFAULT_ANIMAL & {
  /**
   * For each field of the animal, the date and the time of entry of the activity or form that has
   * set the field. Less recent activities can't replace the value.
   */
  decided: Partial<Record<keyof typeof DEFAULT_ANIMAL, EntryPrecedence>>;
};

export interface Pasture {
  name: string;
  description: string;
  acres: string | number | null;
  cost: string | number | null;
  paymentDate: string | null;
  pastureFrequencyId: number | null;
  pastureOwnershipId: number | null;
  centralLat: number | null;
  centralLon: number | null;
  polygon: { item1: number; item2: number }[];
}

interface NamedRecord {
  name: string;
  description: string;
}

export interface ListValue extends NamedRecord {
  isEditable: boolean;
}

export interface User {
  userUUID: string;
  fullName: string;
  email: string;
  /** Role of the user: 1 is the ranch's owner, 2 is a worker. */
  roleId: number;
  languageId: number;
  phoneNumber: string;
  /** False if the user is an invited worker who has not signed up yet. */
  isActive: boolean;
  isEmailVerified: boolean;
  claims: PermissionClaim[];
  /**
   * True if the user belongs to the demo ranch. The server sets the passwords of these users at
   * each start.
   */
  isDemo?: true;
}

export interface RanchDetails extends NamedRecord {
  preferences: Record<string, string>;
  preferencesChanged: number;
}

export interface Activity {
  activityTypeId: number;
  /** Id of the animal, or 0 if the activity was done to a pasture. */
  animalId: number;
  activityBatchId: number;
  activityDate: string;
  activityCreatedOn: string;
  notes: string;
  userId: number;
  /**
   * Fields that only this activity type has, and the name of the response field that contains them.
   */
  own: { member: string; values: Record<string, unknown> };
}

export interface ActivityBatch {
  guid: string;
  userId: number;
  activityTypeId: number;
  activityDate: string;
  notes: string;
  /** Ids of the stored activities, in the order of the animals in the request. */
  activityIds: number[];
}

export interface FinanceRecord {
  amount: number;
  financeTypeId: number;
  financeDetailId: number;
  notes: string;
  recordDate: string;
  paymentDate: string;
  administratedById: number;
  financeVendorId: number;
  financeCustomerId: number;
  /** Idempotency key of the request that added the finance record. */
  frontendBatchId?: string;
}

interface FinanceDetail {
  name: string;
  financeTypeId: number;
}

export interface Task {
  name: string;
  notes: string;
  taskTypeId: number;
  taskStatusId: number;
  eventDurationId: number;
  /** Time when the task is due, in UTC without the "Z". `remindMeDate` has the same format. */
  dueDate: string;
  remindMeDate: string;
  isSystemGenerated: boolean;
  morphs: { entityId: number; entityName: string; morphStatusId: number }[];
}

/**
 * Ids of the users who have seen or read the notification about a task. The notification has the
 * same id as its task.
 */
interface Notification {
  seenBy: number[];
  readBy: number[];
}

interface Media {
  fileName: string;
  /** Key of the stored file. The key is empty while the server is still creating the file. */
  key: string;
}

interface Feedback {
  notes: string;
  reason: string;
  options: string[];
  files: string[];
}

interface Group {
  name: string;
  description: string;
}

interface OwnRecords {
  ranch: RanchDetails;
  user: User;
  animal: Animal;
  pasture: Pasture;
  group: Group;
  maintenanceType: NamedRecord;
  activity: Activity;
  batch: ActivityBatch;
  finance: FinanceRecord;
  financeDetail: FinanceDetail;
  task: Task;
  notification: Notification;
  media: Media;
  feedback: Feedback;
}

export type RecordsByKind = OwnRecords & Record<ListKind, ListValue>;
export type RecordKind = keyof RecordsByKind;
