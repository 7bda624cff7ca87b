import { eq } from 'drizzle-orm';
import { FINANCE_TYPE } from '@/constants/finance';
import type { Writer } from '@/database/database';
import { finance } from '@/database/tables/finance';
import type { Finance } from '@/store/recordTypes';
import { findServerIds } from '../shared/serverIds';
import { FinanceManager } from './tableManagers';

/**
 * Columns of a finance record that contain its vendor (for expenses) or its customer (for incomes).
 */
const vendor = { id: 'financeVendorId', localId: 'financeVendorLocalId' } as const;
const customer = { id: 'financeCustomerId', localId: 'financeCustomerLocalId' } as const;

type Agent = Partial<Record<'financeVendorId' | 'financeCustomerId', number>>;

/**
 * Returns the server id of a finance record's vendor or customer, under the name of its request
 * field. The id is 0 if the vendor or customer was not sent yet. The result is empty if the record
 * has neither.
 */
export async function findFinanceAgentServerId(record: Finance): Promise<Agent> {
  const { id, localId } = record.financeTypeId === FINANCE_TYPE.INCOME ? customer : vendor;
  const local = record[localId];
  const serverId = record[id] || (local ? (await findServerIds([local])).get(local) : undefined);
  return serverId === undefined ? {} : { [id]: serverId };
}

/** Replaces the local id of a vendor or customer by its server id in all finance records. */
export async function replaceFinanceAgentId(
  writer: Writer,
  agentLocalId: string,
  serverId: number,
): Promise<void> {
  for (const { id, localId } of [vendor, customer]) {
    await FinanceManager.updateWhere(writer, eq(finance[localId], agentLocalId), {
      [id]: serverId,
      [localId]: '',
    });
  }
}
