import type { Pasture, Task } from '@/store/recordTypes';
import type { Dispatch, State } from '@/store/store';
import { openRoute } from './navigation';
import type { ActivityParams } from './routes';

/**
 * Opens the list of pastures for recording the maintenance that a task asks for. The pastures of the
 * task are already selected.
 */
export const openPastureListForSelection =
  (task: Task | undefined, params: Pick<ActivityParams, 'taskId' | 'notificationId'>) =>
  (dispatch: Dispatch, getState: () => State) => {
    const isLinked = ({ sv_id }: Pasture) =>
      task?.children.some((link) => link.entityName === 'Pasture' && link.entityId === sv_id);
    dispatch({ type: 'ASSERT_PASTURE_LIST', payload: getState().enums.pastures.filter(isLinked) });
    openRoute('PastureManagement', { shouldActivityShow: true, ...params });
  };
