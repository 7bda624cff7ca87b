import type { NotificationAnimal } from '@/database/tables/jsonColumnContents';
import type { Timestamps } from './apiTypes';

/** Requests to the server and its responses for tasks and notifications. */

/** Link from a task to an animal, a worker or another record. */
export interface TaskLink {
  entityId: number;
  /** Type of the record to which the task is linked, such as "Cattle" or "ApplicationUser". */
  entityName: string;
}

export interface TaskRecord extends Timestamps {
  name: string;
  notes: string;
  taskTypeId: number;
  /** Server id of the activity that the task asks for, as text. "0" means that it asks for none. */
  taskTypeDesc: string;
  taskStatusId: number;
  eventDurationId: number;
  /**
   * The dates `remindMeDate` and `dueDate` are in UTC, although their texts contain no time zone.
   */
  remindMeDate: string;
  dueDate: string;
  isSystemGenerated: boolean;
  isDeleted: boolean;
  /** Missing if the response doesn't tell to which records the task is linked. */
  flatTaskMorphs?: (TaskLink & { taskId: number; morphStatusId: number })[];
}

export interface TaskBody {
  /** Server id of the task. Missing if the task is new. */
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
   * `isView` is true after the list of notifications has shown the notification, and `isRead` is
   * true after the user has opened the notification.
   */
  isRead: boolean;
  isView: boolean;
  isClickable: boolean;
  isSystemGenerated: boolean;
  activityTypeId: string;
  animals: NotificationAnimal[];
}
