import type { Writer } from '@/database/database';
import { FinanceMapDTOTOModel, type NewFinanceRecord } from './mapping';
import { FinanceManager } from './tableManagers';

export const getTimestampsOfNewRow = () => ({ created_at: Date.now(), updated_at: Date.now() });

/** Adds an income or expense in the transaction that stores its cause, such as an activity. */
export const addFinanceRecord = (writer: Writer, record: NewFinanceRecord) =>
  FinanceManager.insert(writer, [{ ...FinanceMapDTOTOModel(record), ...getTimestampsOfNewRow() }]);
