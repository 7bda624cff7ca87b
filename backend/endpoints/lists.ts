import { z } from 'zod';
import { LIST_KINDS, type ListKind } from '../catalogue/defaultLists';
import { defineGet, definePost } from '../http/endpoint';
import { badRequest, ResultWithMessage } from '../http/response';
import { frontendBatchId, id, text, watermark } from '../http/valueSchemas';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { ListValue } from '../store/records';

const kind = z.enum(LIST_KINDS);

const valueRecord = (ranch: RanchStore, value: StoredRecord<ListValue>) => ({
  ...ranch.translateName(value),
  specieId: 0,
});

const sameName = (one: string, other: string) =>
  one.trim().toLowerCase() === other.trim().toLowerCase();

/** The value of that name, made if there is none yet. */
const viewOrCreate = (ranch: RanchStore, kind: ListKind, name: string, includeDeleted: boolean) =>
  ranch
    .changedSince(kind)
    .find(
      (value) =>
        (includeDeleted || !value.isDeleted) &&
        [value.name, ranch.translate(value.name)].some((known) => sameName(known, name)),
    ) ?? ranch.add(kind, { name: name.trim(), description: '', isEditable: true });

const editable = (ranch: RanchStore, kind: ListKind, id: number) => {
  const value = ranch.get(kind, id);
  if (!value) throw badRequest(`There is no value ${id} in the list ${kind}.`);
  if (!value.isEditable)
    throw badRequest('"$" belongs to every ranch and stays as it is.', ranch.translate(value.name));
  return value;
};

export const listEndpoints = [
  defineGet(
    '/enums',
    { now: true, query: z.strictObject({ Enums: z.union([kind, z.array(kind)]) }) },
    ({ ranch, query }) =>
      [query.Enums].flat().map((enumKey) => ({
        enumKey,
        enumValues: ranch.changedSince(enumKey).map((value) => valueRecord(ranch, value)),
      })),
  ),
  definePost(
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
        viewOrCreate(ranch, enumKey, body.search, body.includeDeleted),
      );
      const { frontendBatchId } = body;
      return new ResultWithMessage([{ enumKey, enumValues: [valueRecord(ranch, value)] }], {
        frontendBatchId,
      });
    },
  ),
  definePost(
    '/enums/add',
    {
      owner: true,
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
      editable(ranch, enumType, id);
      const value = ranch.update(enumType, id, { name, description });
      return new ResultWithMessage(valueRecord(ranch, value), { frontendBatchId });
    },
  ),
  definePost(
    '/enums/delete',
    { owner: true, body: z.strictObject({ enumType: kind, id, frontendBatchId }) },
    ({ ranch, body }) => {
      editable(ranch, body.enumType, body.id);
      ranch.remove(body.enumType, body.id);
      return new ResultWithMessage(null, { frontendBatchId: body.frontendBatchId });
    },
  ),

  defineGet(
    '/common/activity-maintenance-types',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch
        .changedSince('maintenanceType', query.ModifiedOn)
        .map((type) => ranch.translateName(type)),
  ),
  definePost(
    '/common/activity-maintenance-types/add',
    { body: z.strictObject({ name: text.trim().min(1), description: text }) },
    ({ ranch, body }) =>
      ranch.all('maintenanceType').find((type) => sameName(type.name, body.name)) ??
      ranch.add('maintenanceType', body),
  ),
  defineGet('/common/activity-contacts', {}, ({ ranch }) =>
    ranch.changedSince('ActivityContact').map((contact) => ranch.translateName(contact)),
  ),
];
