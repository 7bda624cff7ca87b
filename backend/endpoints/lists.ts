import { z } from 'zod';
import { LIST_KINDS, type ListKind } from '../catalogue/lists';
import { getEndpoint, postEndpoint } from '../http/endpoint';
import { apiError, ResultWithMessage } from '../http/response';
import { frontendBatchId, id, text, watermark } from '../http/valueSchemas';
import type { Ranch, Stored } from '../store/ranch';
import type { ListValue } from '../store/records';

const kind = z.enum(LIST_KINDS);

const valueRecord = (ranch: Ranch, value: Stored<ListValue>) => ({
  ...ranch.said(value),
  specieId: 0,
});

const sameName = (one: string, other: string) =>
  one.trim().toLowerCase() === other.trim().toLowerCase();

/** The value of that name, made if there is none yet. */
const viewOrCreate = (ranch: Ranch, kind: ListKind, name: string, includeDeleted: boolean) =>
  ranch
    .changes(kind)
    .find(
      (value) =>
        (includeDeleted || !value.isDeleted) &&
        [value.name, ranch.say(value.name)].some((known) => sameName(known, name)),
    ) ?? ranch.add(kind, { name: name.trim(), description: '', isEditable: true });

const editable = (ranch: Ranch, kind: ListKind, id: number) => {
  const value = ranch.get(kind, id);
  if (!value) throw apiError(`There is no value ${id} in the list ${kind}.`);
  if (!value.isEditable)
    throw apiError('"$" belongs to every ranch and stays as it is.', ranch.say(value.name));
  return value;
};

export const listEndpoints = [
  getEndpoint(
    '/enums',
    { now: true, query: z.strictObject({ Enums: z.union([kind, z.array(kind)]) }) },
    ({ ranch, query }) =>
      [query.Enums].flat().map((enumKey) => ({
        enumKey,
        enumValues: ranch.changes(enumKey).map((value) => valueRecord(ranch, value)),
      })),
  ),
  postEndpoint(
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
      const value = ranch.once(enumKey, body.frontendBatchId, null, () =>
        viewOrCreate(ranch, enumKey, body.search, body.includeDeleted),
      );
      const { frontendBatchId } = body;
      return new ResultWithMessage([{ enumKey, enumValues: [valueRecord(ranch, value)] }], {
        frontendBatchId,
      });
    },
  ),
  postEndpoint(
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
      const value = ranch.change(enumType, id, { name, description });
      return new ResultWithMessage(valueRecord(ranch, value), { frontendBatchId });
    },
  ),
  postEndpoint(
    '/enums/delete',
    { owner: true, body: z.strictObject({ enumType: kind, id, frontendBatchId }) },
    ({ ranch, body }) => {
      editable(ranch, body.enumType, body.id);
      ranch.remove(body.enumType, body.id);
      return new ResultWithMessage(null, { frontendBatchId: body.frontendBatchId });
    },
  ),

  getEndpoint(
    '/common/activity-maintenance-types',
    { now: true, query: z.strictObject({ ModifiedOn: watermark.optional() }) },
    ({ ranch, query }) =>
      ranch.changes('maintenanceType', query.ModifiedOn).map((type) => ranch.said(type)),
  ),
  postEndpoint(
    '/common/activity-maintenance-types/add',
    { body: z.strictObject({ name: text.trim().min(1), description: text }) },
    ({ ranch, body }) =>
      ranch.all('maintenanceType').find((type) => sameName(type.name, body.name)) ??
      ranch.add('maintenanceType', body),
  ),
  getEndpoint('/common/activity-contacts', {}, ({ ranch }) =>
    ranch.changes('ActivityContact').map((contact) => ranch.said(contact)),
  ),
];
