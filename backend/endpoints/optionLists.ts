import { z } from 'zod';
import { LIST_KINDS, type ListKind } from '../catalogue/defaultOptionLists';
import { createBadRequestError, ResultWithMessage } from '../http/apiResponsesAndErrors';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import { frontendBatchId, id, text, watermark } from '../http/valueSchemas';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { ListValue } from '../store/recordTypes';

const kind = z.enum(LIST_KINDS);

const toValueResponse = (ranch: RanchStore, value: StoredRecord<ListValue>) => ({
  ...ranch.translateName(value),
  specieId: 0,
});

const isSameName = (a: string, b: string) => a.trim().toLowerCase() === b.trim().toLowerCase();

/**
 * Returns the list value with this name. If the list has no such value, adds the value to the list.
 */
const findOrAddValue = (ranch: RanchStore, kind: ListKind, name: string, includeDeleted: boolean) =>
  ranch
    .changedSince(kind)
    .find(
      (value) =>
        (includeDeleted || !value.isDeleted) &&
        [value.name, ranch.translate(value.name)].some((existingName) =>
          isSameName(existingName, name),
        ),
    ) ?? ranch.add(kind, { name: name.trim(), description: '', isEditable: true });

/**
 * Throws if the list value does not exist, or if it belongs to the default lists that every ranch
 * has.
 */
const checkEditable = (ranch: RanchStore, kind: ListKind, id: number) => {
  const value = ranch.get(kind, id);
  if (!value) throw createBadRequestError(`There is no value ${id} in the list ${kind}.`);
  if (!value.isEditable)
    throw createBadRequestError(
      '"$" belongs to every ranch and stays as it is.',
      ranch.translate(value.name),
    );
};

export const optionListEndpoints = [
  defineGetEndpoint(
    '/enums',
    { returnsWatermark: true, query: z.strictObject({ Enums: z.union([kind, z.array(kind)]) }) },
    ({ ranch, query }) =>
      [query.Enums].flat().map((enumKey) => ({
        enumKey,
        enumValues: ranch.changedSince(enumKey).map((value) => toValueResponse(ranch, value)),
      })),
  ),
  definePostEndpoint(
    '/enums/view-or-create',
    {
      body: z.strictObject({
        search: text.trim().min(1),
        includeDeleted: z.boolean(),
        enums: z.tuple([kind]),
        specieId: z.literal(0),
        frontendBatchId: frontendBatchId.optional(),
      }),
    },
    ({ ranch, body }) => {
      const [enumKey] = body.enums;
      const value = ranch.addOnce(enumKey, body.frontendBatchId, null, () =>
        findOrAddValue(ranch, enumKey, body.search, body.includeDeleted),
      );
      const { frontendBatchId } = body;
      return new ResultWithMessage([{ enumKey, enumValues: [toValueResponse(ranch, value)] }], {
        frontendBatchId,
      });
    },
  ),
  definePostEndpoint(
    '/enums/add',
    {
      ownerOnly: true,
      body: z.strictObject({
        name: text.trim().min(1),
        description: text,
        enumType: kind,
        id,
        frontendBatchId,
      }),
    },
    ({ ranch, body }) => {
      const { enumType, id, name, description, frontendBatchId } = body;
      checkEditable(ranch, enumType, id);
      const value = ranch.update(enumType, id, { name, description });
      return new ResultWithMessage(toValueResponse(ranch, value), { frontendBatchId });
    },
  ),
  definePostEndpoint(
    '/enums/delete',
    { ownerOnly: true, body: z.strictObject({ enumType: kind, id, frontendBatchId }) },
    ({ ranch, body }) => {
      checkEditable(ranch, body.enumType, body.id);
      ranch.remove(body.enumType, body.id);
      return new ResultWithMessage(null, { frontendBatchId: body.frontendBatchId });
    },
  ),

  defineGetEndpoint(
    '/common/activity-maintenance-types',
    { returnsWatermark: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch
        .changedSince('maintenanceType', query.ModifiedOn)
        .map((type) => ranch.translateName(type)),
  ),
  definePostEndpoint(
    '/common/activity-maintenance-types/add',
    { body: z.strictObject({ name: text.trim().min(1), description: text }) },
    ({ ranch, body }) =>
      ranch.all('maintenanceType').find((type) => isSameName(type.name, body.name)) ??
      ranch.add('maintenanceType', body),
  ),
  defineGetEndpoint('/common/activity-contacts', {}, ({ ranch }) =>
    ranch.changedSince('ActivityContact').map((contact) => ranch.translateName(contact)),
  ),
];
