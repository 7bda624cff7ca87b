import type { Writer } from '@/database/database';
import { FinanceMapDTOTOModel, type NewFinance } from './mapping';
import { FinanceManager } from './tableManagers';

export const getCurrentTimestamps = () => ({ created_at: Date.now(), updated_at: Date.now() });

/** Books an income or expense together with what it follows from. */
export const addFinanceRecord = (writer: Writer, record: NewFinance) =>
  FinanceManager.insert(writer, [{ ...FinanceMapDTOTOModel(record), ...getCurrentTimestamps() }]);
