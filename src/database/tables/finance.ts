import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, localId, num, text, timestamps } from '../columns';

export const finance = sqliteTable('finance', {
  id: localId(),
  sv_id: num(),
  paymentDate: date(),
  recordDate: date(),
  amount: num(),
  administrator: text(),
  notes: text(),
  financeTypeId: num(),
  financeDetailId: num(),
  /** These local ids name what was added here and has no server id yet. */
  financeDetailLocalId: text(),
  isDeleted: flag(),
  /** It was sent and nobody has answered: the back end may have it. */
  isUnanswered: flag(),
  financeType: text(),
  financeDetail: text(),
  financeVendorId: num(),
  financeCustomerId: num(),
  financeVendorLocalId: text(),
  financeCustomerLocalId: text(),
  ...timestamps,
});

export const financeType = sqliteTable('financeType', {
  id: localId(),
  sv_id: num(),
  description: text(),
  created_at: num(),
  updated_at: num(),
});

export const financeDetail = sqliteTable('financeDetail', {
  id: localId(),
  description: text(),
  sv_id: num(),
  created_at: num(),
  updated_at: num(),
  financeType: text(),
  financeTypeId: num(),
});
