import type { NotificationAnimal } from '@/database/tables/jsonTypes';
import type { Timestamps } from './apiTypes';

/** Requests and responses for tasks and notifications. */

/** An animal, pasture or group to which a task belongs. */
export interface TaskLink {
  entityId: number;
  /** Type of the linked record, such as "Cattle" or "Pasture". */
  entityName: string;
}

export interface TaskRecord extends Timestamps {
  name: string;
  notes: string;
  taskTypeId: number;
  /** Id of the activity to do, as text. "0" means none. */
  taskTypeDesc: string;
  taskStatusId: number;
  eventDurationId: number;
  /** `remindMeDate` and `dueDate` are in UTC, without a time zone in the text. */
  remindMeDate: string;
  dueDate: string;
  isSystemGenerated: boolean;
  isDeleted: boolean;
  flatTaskMorphs: (TaskLink & { taskId: number; morphStatusId: number })[];
}

export interface TaskBody {
  /** Id of an existing task. Missing for a new task. */
  id?: number;
  taskTitle: string;
  notes: string;
  taskTypeId: number;
  taskStatusId: number;
  eventDurationId: number;
  remindMeDate: string;
  dueDate: string;
  frontendBatchId: string;
  morphs: { id: number; name: string }[];
}

export interface TaskLinkBody extends TaskLink {
  taskId: number;
  morphStatusId: number;
  frontendBatchId: string;
}

export interface EntityTypeRecord {
  key: string;
  nameToDisplay: string;
  icon: string;
  sortOrder: number;
  createdOn: string;
  modifiedOn: string;
}

export interface NotificationRecord extends Timestamps {
  taskName: string;
  taskTypeId: number;
  taskStatus: number;
  dueDate: string;
  /**
   * `isRead` is true after the user has opened the notification, `isView` after the list has shown
   * it.
   */
  isRead: boolean;
  isView: boolean;
  isClickable: boolean;
  isSystemGenerated: boolean;
  activityTypeId: string;
  animals: NotificationAnimal[];
}
