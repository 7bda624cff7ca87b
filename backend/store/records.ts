import type { PermissionClaim } from '../catalogue/claims';
import type { ListKind } from '../catalogue/defaultLists';

/** What is kept of each kind of record. Ids of 0 and empty texts mean "none". */

/** An animal of which nothing is known. */
export const unknownAnimal = {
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

export type Animal = typeof unknownAnimal & {
  /** The `precedence` of the entry that set each field last. */
  decided: Partial<Record<keyof typeof unknownAnimal, string>>;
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
  /** 1 owner, 2 worker. */
  roleId: number;
  languageId: number;
  phoneNumber: string;
  /** An invited worker is not active before signing up. */
  isActive: boolean;
  isEmailVerified: boolean;
  claims: PermissionClaim[];
  /** Came with the demo ranch, and signs in with the password that each start gives. */
  isDemo?: true;
}

export interface RanchDetails extends NamedRecord {
  preferences: Record<string, string>;
  preferencesChanged: number;
}

export interface Activity {
  activityTypeId: number;
  /** 0 when the subject is a pasture. */
  animalId: number;
  activityBatchId: number;
  activityDate: string;
  activityCreatedOn: string;
  notes: string;
  userId: number;
  /** What only this kind of activity has, under the name by which answers carry it. */
  own: { member: string; values: Record<string, unknown> };
}

export interface ActivityBatch {
  guid: string;
  userId: number;
  activityTypeId: number;
  activityDate: string;
  notes: string;
  /** In the order in which the phone named the animals. */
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
  /** What the phone calls it. */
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
  /** Both are UTC clock times without a zone. */
  dueDate: string;
  remindMeDate: string;
  isSystemGenerated: boolean;
  morphs: { entityId: number; entityName: string; morphStatusId: number }[];
}

/** Who has seen the notification about a task, kept under the task's own id. */
interface Notification {
  seenBy: number[];
  readBy: number[];
}

interface Media {
  fileName: string;
  /** Where the file is kept; empty while it is being written. */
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
