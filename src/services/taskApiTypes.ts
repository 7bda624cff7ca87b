import type { NotificationAnimal } from '@/database/tables/jsonTypes';
import type { Timestamps } from './apiTypes';

/** The ranch's calendar and what it reminds of, as they travel. */

/** Something that a task is about. */
export interface TaskLink {
  entityId: number;
  /** "Cattle", "Pasture", … */
  entityName: string;
}

export interface TaskRecord extends Timestamps {
  name: string;
  notes: string;
  taskTypeId: number;
  /** The number of the activity that is to be done, as text; "0" for none. */
  taskTypeDesc: string;
  taskStatusId: number;
  eventDurationId: number;
  /** Clock times in Greenwich, without a zone. */
  remindMeDate: string;
  dueDate: string;
  isSystemGenerated: boolean;
  isDeleted: boolean;
  flatTaskMorphs: (TaskLink & { taskId: number; morphStatusId: number })[];
}

export interface TaskBody {
  /** Absent for a new task. */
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
  /** Opened, and shown in the list. */
  isRead: boolean;
  isView: boolean;
  isClickable: boolean;
  isSystemGenerated: boolean;
  activityTypeId: string;
  animals: NotificationAnimal[];
}
