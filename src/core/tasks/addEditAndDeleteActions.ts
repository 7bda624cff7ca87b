import { createAsyncAction } from '@/store/asyncAction';
import { addTask, deleteTask, editTask } from './storedTasks';

export const addNewEvent = createAsyncAction('ADD_NEW_EVENT', addTask);
export const updateEvent = createAsyncAction('UPDATE_EVENT', editTask);
/** Deletes a task by its local id. */
export const deleteEvent = createAsyncAction('DELETE_EVENT', deleteTask);
