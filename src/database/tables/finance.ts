import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, localPrimaryKey, num, text, timestamps } from '../columnTypes';

export const finance = sqliteTable('finance', {
  id: localPrimaryKey(),
  sv_id: num(),
  paymentDate: date(),
  recordDate: date(),
  amount: num(),
  administrator: text(),
  notes: text(),
  financeTypeId: num(),
  financeDetailId: num(),
  /** The columns `…LocalId` contain the local ids of records that have no server id yet. */
  financeDetailLocalId: text(),
  isDeleted: flag(),
  /**
   * True if the finance record was sent but the response was lost, so the server may have stored
   * the record.
   */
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
  id: localPrimaryKey(),
  sv_id: num(),
  description: text(),
  created_at: num(),
  updated_at: num(),
});

export const financeDetail = sqliteTable('financeDetail', {
  id: localPrimaryKey(),
  description: text(),
  sv_id: num(),
  created_at: num(),
  updated_at: num(),
  financeType: text(),
  financeTypeId: num(),
});
