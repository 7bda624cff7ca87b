import { asyncAction } from '@/store/asyncAction';
import type { Task } from '@/store/rows';
import { AnimalManager } from '../animals/tableManager';
import { WorkerManager } from '../workers/tableManager';
import { addTask, deleteTask, editTask, getOpenTasks } from './storedTasks';

// What the calendar's screens start, and the store shows.

export const addNewEvent = asyncAction('ADD_NEW_EVENT', addTask);
export const updateEvent = asyncAction('UPDATE_EVENT', editTask);
/** By the local id of the task. */
export const deleteEvent = asyncAction('DELETE_EVENT', deleteTask);

export const getTaskWidgetAlert = asyncAction('GET_DASHBOARD_TASK_WIDGET', getOpenTasks);

const linked = ({ children }: Task, kind: string) =>
  children.filter(({ entityName }) => entityName === kind).map(({ entityId }) => entityId);

/** The animals and the people of a task. */
export const getMoreItemDetails = async (task: Task) => ({
  Cattle: await AnimalManager.byServerIds(linked(task, 'Cattle')),
  ApplicationUser: await WorkerManager.byServerIds(linked(task, 'ApplicationUser')),
});
