import type { Row } from '@/database/createTableManager';
import type { calendars } from '@/database/tables/tasks';
import type { TaskBody, TaskLink, TaskRecord } from '@/services/taskApiTypes';
import { getDateTimeToUtc } from '@/utils/formatDatesForServer';
import { parseServerTime } from '@/utils/parseDates';
import { NO_SERVER_ID } from '../shared/serverIds';
import { toCommonColumns } from '../shared/serverRecordsToRows';

type TaskRow = Row<typeof calendars>;

/**
 * Converts the fields that the server sends both when a task is pulled and in the response to a
 * pushed task.
 */
export const toTaskColumns = (task: TaskRecord) => ({
  ...toCommonColumns(task),
  taskTypeId: task.taskTypeId,
  taskTypeDesc: task.taskTypeDesc,
  taskStatusId: task.taskStatusId,
  name: task.name,
  description: task.notes,
  remindMeDate: parseServerTime(task.remindMeDate).getTime(),
  dueDate: parseServerTime(task.dueDate).getTime(),
});

export const toTaskRow = (task: TaskRecord) => ({
  ...toTaskColumns(task),
  durationId: task.eventDurationId,
  isSystemGenerated: Number(task.isSystemGenerated),
  isDeleted: task.isDeleted,
});

/** Returns the columns of a task that users can change. */
export const pickEditableTaskColumns = (task: TaskRow) => ({
  name: task.name,
  description: task.description,
  taskTypeId: task.taskTypeId,
  taskTypeDesc: task.taskTypeDesc,
  taskStatusId: task.taskStatusId,
  durationId: task.durationId,
  dueDate: task.dueDate,
  remindMeDate: task.remindMeDate,
  isDeleted: task.isDeleted,
});

export const toTaskRequest = (task: TaskRow, links: TaskLink[]): TaskBody => ({
  taskTitle: task.name,
  taskTypeId: task.taskTypeId,
  taskStatusId: task.taskStatusId,
  eventDurationId: task.durationId,
  remindMeDate: getDateTimeToUtc(task.remindMeDate),
  dueDate: getDateTimeToUtc(task.dueDate),
  notes: task.description,
  frontendBatchId: task.id,
  morphs: links.map(({ entityId, entityName }) => ({ id: entityId, name: entityName })),
  ...(task.sv_id !== NO_SERVER_ID && { id: task.sv_id }),
});
