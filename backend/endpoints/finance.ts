import { z } from 'zod';
import { CATALOGUE_CHANGED_ON } from '../catalogue/changedOn';
import { EXPENSE, INCOME } from '../catalogue/finance';
import { changedRecordsPage, getEndpoint, postEndpoint } from '../http/endpoint';
import { existingId, existingIdOrZero, idExists } from '../http/existingIds';
import { apiError, ResultWithMessage } from '../http/response';
import {
  frontendBatchId,
  ids,
  localTime,
  paging,
  sortFields,
  text,
  utcTime,
  watermark,
} from '../http/valueSchemas';
import type { Ranch, Stored } from '../store/ranch';
import type { Finance } from '../store/records';

const TYPE_NAMES: Record<number, string> = { [INCOME]: 'Income', [EXPENSE]: 'Expense' };

const financeTypes = [INCOME, EXPENSE].map((id) => ({
  id,
  value: TYPE_NAMES[id],
  createdOn: CATALOGUE_CHANGED_ON,
  modifiedOn: CATALOGUE_CHANGED_ON,
}));

const listed = (ranch: Ranch, financeTypeId: number) =>
  ranch
    .where('financeDetail', 'financeTypeId', financeTypeId)
    .map(({ id, name, createdOn, modifiedOn }) => ({
      id,
      value: ranch.say(name),
      createdOn,
      modifiedOn,
    }));

const row = (ranch: Ranch, stored: Stored<Finance>) => {
  const { id: financeId, administratedById, ...finance } = stored;
  return {
    financeId,
    ...finance,
    financeType: TYPE_NAMES[finance.financeTypeId],
    financeDetails: ranch.names('financeDetail').get(finance.financeDetailId) ?? '',
    administrator: ranch.names('user').get(administratedById) ?? '',
  };
};

const moment = z.union([utcTime, localTime]);
const type = z.literal([INCOME, EXPENSE]);

const record = z.strictObject({
  financeTypeId: type,
  financeDetailId: existingId('financeDetail'),
  recordDate: moment,
  paymentDate: moment,
  notes: text,
  isDeleted: z.boolean(),
  amount: z.number().nonnegative(),
  // The ranch's currency, whose id preferences keep as text.
  priceUnitId: z
    .union([z.int(), text.regex(/^\d+$/)])
    .refine((id) => idExists('currency', Number(id)), 'must be the id of a currency'),
  administratedById: existingId('user'),
  frontendBatchId: frontendBatchId.optional(),
  financeCustomerId: existingIdOrZero('FinanceCustomer').optional(),
  financeVendorId: existingIdOrZero('FinanceVendor').optional(),
});

export const financeEndpoints = [
  getEndpoint('/finance/finance-type-details', { now: true }, ({ ranch }) => ({
    financeTypes,
    expenseDetails: listed(ranch, EXPENSE),
    incomeDetails: listed(ranch, INCOME),
  })),
  getEndpoint(
    '/finance/report',
    { query: z.strictObject({ ...sortFields('ModifiedOn'), ...paging, ModifiedOn: watermark }) },
    (call) => {
      const { ranch } = call;
      const records = changedRecordsPage('finance', call);
      return { rows: records.map((record) => row(ranch, record)) };
    },
  ),
  postEndpoint('/finance/add-edit', { body: record }, ({ ranch, body }) => {
    const { isDeleted, priceUnitId, ...details } = body;
    const { financeTypeId } = ranch.existing('financeDetail', body.financeDetailId);
    if (financeTypeId !== body.financeTypeId) {
      throw apiError(`financeDetailId: category ${body.financeDetailId} is of the other type`);
    }
    const { financeVendorId = 0, financeCustomerId = 0 } = details;
    const { id } = ranch.once('finance', body.frontendBatchId, null, () =>
      ranch.add('finance', { ...details, financeVendorId, financeCustomerId }),
    );
    if (isDeleted) ranch.remove('finance', id);
    const stored = ranch.existing('finance', id);
    return {
      id: stored.id,
      amount: stored.amount,
      financeDetailId: stored.financeDetailId,
      financeDetail: { financeTypeId },
      isDeleted: stored.isDeleted,
      recordDate: stored.recordDate,
      paymentDate: stored.paymentDate,
      createdOn: stored.createdOn,
      modifiedOn: stored.modifiedOn,
      customerId: financeCustomerId,
      vendorId: financeVendorId,
    };
  }),
  postEndpoint(
    '/finance/add-finance-details',
    {
      body: z.strictObject({
        financeDetail: text.trim().min(1),
        financeId: type,
        frontendBatchId: frontendBatchId.optional(),
      }),
    },
    ({ ranch, body }) => {
      const { financeDetail: name, financeId: financeTypeId } = body;
      const known = ranch.where('financeDetail', 'financeTypeId', financeTypeId);
      const { isDeleted, ...detail } = ranch.once(
        'financeDetail',
        body.frontendBatchId,
        null,
        () =>
          known.find((detail) => detail.name === name) ??
          ranch.add('financeDetail', { name, financeTypeId }),
      );
      return detail;
    },
  ),
  postEndpoint('/finance/delete', { body: z.strictObject({ ids }) }, ({ ranch, body }) => {
    for (const id of body.ids) ranch.remove('finance', id);
    return new ResultWithMessage(null, {
      message: ranch.say('The finance records have been deleted.'),
    });
  }),
];
