import { eq } from 'drizzle-orm';
import { FINANCE_TYPE } from '@/constants/serverIds';
import type { Writer } from '@/database/database';
import { finance } from '@/database/tables/finance';
import type { Finance } from '@/store/rows';
import { findServerIds } from '../shared/serverIds';
import { FinanceManager } from './tableManagers';

/** Where a record names whom the money came from or went to. */
const vendor = { id: 'financeVendorId', localId: 'financeVendorLocalId' } as const;
const customer = { id: 'financeCustomerId', localId: 'financeCustomerLocalId' } as const;

type Agent = Partial<Record<'financeVendorId' | 'financeCustomerId', number>>;

/**
 * The record's vendor or customer by the back end's number: 0 while that one has yet to be sent,
 * nothing when there is none.
 */
export async function findAgentServerId(record: Finance): Promise<Agent> {
  const { id, localId } = record.financeTypeId === FINANCE_TYPE.INCOME ? customer : vendor;
  const local = record[localId];
  const number = record[id] || (local ? (await findServerIds([local])).get(local) : undefined);
  return number === undefined ? {} : { [id]: number };
}

/** A list value has left the phone: records name it by the back end's number. */
export async function replaceAgentId(writer: Writer, from: string, number: number): Promise<void> {
  for (const { id, localId } of [vendor, customer]) {
    await FinanceManager.updateWhere(writer, eq(finance[localId], from), {
      [id]: number,
      [localId]: '',
    });
  }
}
