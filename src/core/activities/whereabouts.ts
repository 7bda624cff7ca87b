import { and, eq, or, sql } from 'drizzle-orm';
import { animal } from '@/database/tables/register';
import type { Dispatch } from '@/store/store';
import { AnimalManager } from '../animals/table';

/** Shows the store who stands in a pasture. */
export const getPastureDataById = (id: number) => async (dispatch: Dispatch) => {
  const payload = await AnimalManager.where(
    and(
      or(eq(animal.pastureId, id), eq(animal.pasture_id, String(id))),
      eq(animal.isDeleted, false),
    ),
  );
  dispatch({ type: 'ASSERT_NEW_PASTURE_LIST_SUCCESS', payload });
};

/** Shows the store who belongs to a group, deleted animals included. */
export const getGroupDataById = (id: number) => async (dispatch: Dispatch) => {
  const groups = sql`CASE WHEN json_valid(${animal.cattleGroups}) THEN ${animal.cattleGroups} ELSE '[]' END`;
  const payload = await AnimalManager.where(
    sql`EXISTS (SELECT 1 FROM json_tree(${groups}) WHERE key = 'id' AND CAST(atom AS INTEGER) = ${id})`,
  );
  dispatch({ type: 'GET_SELECTED_GROUP_SUCCESS', payload });
};
