import { z } from 'zod';
import { BUILT_IN_LISTS_CHANGED_ON } from '../catalogue/builtInListsChangedOn';
import { EXPENSE_TYPE, INCOME_TYPE } from '../catalogue/financeCategories';
import { createBadRequestError, ResultWithMessage } from '../http/apiResponsesAndErrors';
import {
  defineGetEndpoint,
  definePostEndpoint,
  findChangedRecordsPage,
} from '../http/defineEndpoint';
import {
  existingIdOrZeroSchema,
  existingIdSchema,
  isIdOfExistingRecord,
} from '../http/existingIdSchemas';
import {
  createSortFieldSchemas,
  frontendBatchId,
  ids,
  localDateTime,
  pagingFields,
  text,
  utcTime,
  watermark,
} from '../http/valueSchemas';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { FinanceRecord } from '../store/recordTypes';

const TYPE_NAMES: Record<number, string> = { [INCOME_TYPE]: 'Income', [EXPENSE_TYPE]: 'Expense' };

const financeTypes = [INCOME_TYPE, EXPENSE_TYPE].map((id) => ({
  id,
  value: TYPE_NAMES[id],
  createdOn: BUILT_IN_LISTS_CHANGED_ON,
  modifiedOn: BUILT_IN_LISTS_CHANGED_ON,
}));

const categoriesOf = (ranch: RanchStore, financeTypeId: number) =>
  ranch
    .findBy('financeDetail', 'financeTypeId', financeTypeId)
    .map(({ id, name, createdOn, modifiedOn }) => ({
      id,
      value: ranch.translate(name),
      createdOn,
      modifiedOn,
    }));

const toReportRow = (ranch: RanchStore, record: StoredRecord<FinanceRecord>) => {
  const { id: financeId, administratedById, ...finance } = record;
  return {
    financeId,
    ...finance,
    financeType: TYPE_NAMES[finance.financeTypeId],
    financeDetails: ranch.namesById('financeDetail').get(finance.financeDetailId) ?? '',
    administrator: ranch.namesById('user').get(administratedById) ?? '',
  };
};

const dateTime = z.union([utcTime, localDateTime]);
const financeType = z.literal([INCOME_TYPE, EXPENSE_TYPE]);

const financeRecord = z.strictObject({
  financeTypeId: financeType,
  financeDetailId: existingIdSchema('financeDetail'),
  recordDate: dateTime,
  paymentDate: dateTime,
  notes: text,
  isDeleted: z.boolean(),
  amount: z.number().nonnegative(),
  // Id of the ranch's currency. The app reads this id from the ranch's preferences, which are
  // stored as text, so the request can contain the id as text.
  priceUnitId: z
    .union([z.int(), text.regex(/^\d+$/)])
    .refine((id) => isIdOfExistingRecord('currency', Number(id)), 'must be the id of a currency'),
  administratedById: existingIdSchema('user'),
  frontendBatchId: frontendBatchId.optional(),
  financeCustomerId: existingIdOrZeroSchema('FinanceCustomer').optional(),
  financeVendorId: existingIdOrZeroSchema('FinanceVendor').optional(),
});

export const financeEndpoints = [
  defineGetEndpoint('/finance/finance-type-details', { returnsWatermark: true }, ({ ranch }) => ({
    financeTypes,
    expenseDetails: categoriesOf(ranch, EXPENSE_TYPE),
    incomeDetails: categoriesOf(ranch, INCOME_TYPE),
  })),
  defineGetEndpoint(
    '/finance/report',
    {
      query: z.strictObject({
        ...createSortFieldSchemas('ModifiedOn'),
        ...pagingFields,
        ModifiedOn: watermark,
      }),
    },
    (request) => {
      const { ranch } = request;
      const records = findChangedRecordsPage('finance', request);
      return { rows: records.map((record) => toReportRow(ranch, record)) };
    },
  ),
  definePostEndpoint('/finance/add-edit', { body: financeRecord }, ({ ranch, body }) => {
    const { isDeleted, priceUnitId, ...details } = body;
    const { financeTypeId } = ranch.getOrThrow('financeDetail', body.financeDetailId);
    if (financeTypeId !== body.financeTypeId) {
      throw createBadRequestError(
        `financeDetailId: category ${body.financeDetailId} belongs to the other type`,
      );
    }
    const { financeVendorId = 0, financeCustomerId = 0 } = details;
    const { id } = ranch.addOnce('finance', body.frontendBatchId, null, () =>
      ranch.add('finance', { ...details, financeVendorId, financeCustomerId }),
    );
    if (isDeleted) ranch.remove('finance', id);
    const stored = ranch.getOrThrow('finance', id);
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
  definePostEndpoint(
    '/finance/add-finance-details',
    {
      body: z.strictObject({
        financeDetail: text.trim().min(1),
        financeId: financeType,
        frontendBatchId: frontendBatchId.optional(),
      }),
    },
    ({ ranch, body }) => {
      const { financeDetail: name, financeId: financeTypeId } = body;
      const categories = ranch.findBy('financeDetail', 'financeTypeId', financeTypeId);
      const { isDeleted, ...detail } = ranch.addOnce(
        'financeDetail',
        body.frontendBatchId,
        null,
        () =>
          categories.find((detail) => detail.name.toLowerCase() === name.toLowerCase()) ??
          ranch.add('financeDetail', { name, financeTypeId }),
      );
      return detail;
    },
  ),
  definePostEndpoint('/finance/delete', { body: z.strictObject({ ids }) }, ({ ranch, body }) => {
    for (const id of body.ids) ranch.remove('finance', id);
    return new ResultWithMessage(null, {
      message: ranch.translate('The finance records have been deleted.'),
    });
  }),
];
