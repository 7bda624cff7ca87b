import { createAsyncAction } from '@/store/asyncAction';
import type { Task } from '@/store/recordTypes';
import { AnimalManager } from '../animals/tableManager';
import { WorkerManager } from '../workers/tableManager';
import { addTask, deleteTask, editTask, getNearestOpenTasks } from './storedTasks';

export const addNewEvent = createAsyncAction('ADD_NEW_EVENT', addTask);
export const updateEvent = createAsyncAction('UPDATE_EVENT', editTask);
/** Deletes a task by its local id. */
export const deleteEvent = createAsyncAction('DELETE_EVENT', deleteTask);

export const getTaskWidgetAlert = createAsyncAction(
  'GET_DASHBOARD_TASK_WIDGET',
  getNearestOpenTasks,
);

const linkedServerIds = ({ children }: Task, entityType: string) =>
  children.filter(({ entityName }) => entityName === entityType).map(({ entityId }) => entityId);

/** Returns the animals and the workers that a task is linked to. */
export const getMoreItemDetails = async (task: Task) => ({
  Cattle: await AnimalManager.byServerIds(linkedServerIds(task, 'Cattle')),
  ApplicationUser: await WorkerManager.byServerIds(linkedServerIds(task, 'ApplicationUser')),
});
