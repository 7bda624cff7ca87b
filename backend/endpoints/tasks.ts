import { z } from 'zod';
import { CATALOGUE_CHANGED_ON } from '../catalogue/changedOn';
import { changedRecordsPage, getEndpoint, postEndpoint } from '../http/endpoint';
import { existingId, idExists, type ReferenceKind, unknownIdMessage } from '../http/existingIds';
import {
  frontendBatchId,
  id,
  localTime,
  paging,
  sortFields,
  text,
  watermark,
} from '../http/valueSchemas';
import { isDeadOrSold } from '../ranch/animal';
import { PENDING, toTaskRecord } from '../ranch/tasks';
import type { Ranch } from '../store/ranch';

/** What a task can be about: its title, and what its ids name. */
const ENTITY_TYPES = {
  Cattle: ['Animals', 'animal'],
  CattleGroup: ['Groups', 'group'],
  Pasture: ['Locations', 'pasture'],
  ActivityType: ['Activity', 'activityType'],
  ActivityMedication: ['Medication', 'ActivityMedication'],
  ActivityDiagnosis: ['Diagnosis', 'ActivityDiagnosis'],
  ActivityCastrationType: ['Castration Type', 'ActivityCastrationType'],
  ApplicationUser: ['Assignee', 'user'],
} satisfies Record<string, [title: string, kind: ReferenceKind]>;
const entityName = z.enum(Object.keys(ENTITY_TYPES) as (keyof typeof ENTITY_TYPES)[]);

const entity = z
  .strictObject({ id, name: entityName })
  .superRefine(({ id, name }, { addIssue }) => {
    if (!idExists(ENTITY_TYPES[name][1], id)) addIssue(unknownIdMessage(name, id));
  });

const status = z.int().min(1).max(5);

/** An animal that is dead, sold or deleted is in no task, whatever a request says. */
const isGone = (ranch: Ranch, { id, name }: z.output<typeof entity>) => {
  const animal = name === 'Cattle' && ranch.get('animal', id);
  return animal && (animal.isDeleted || isDeadOrSold(animal));
};

export const taskEndpoints = [
  getEndpoint('/entity-types/get-all', { now: true }, ({ ranch }) => ({
    entityTypes: Object.entries(ENTITY_TYPES).map(([key, [nameToDisplay]], index) => ({
      key,
      nameToDisplay: ranch.say(nameToDisplay),
      icon: key,
      sortOrder: index + 1,
      createdOn: CATALOGUE_CHANGED_ON,
      modifiedOn: CATALOGUE_CHANGED_ON,
    })),
  })),
  getEndpoint(
    '/task/get-all',
    {
      query: z.strictObject({
        ...sortFields('ModifiedOn'),
        IncludeDeleted: z.literal('true'),
        ...paging,
        ModifiedOn: watermark,
      }),
    },
    (call) => {
      const { ranch } = call;
      const tasks = changedRecordsPage('task', call);
      return { tasks: tasks.map((task) => toTaskRecord(ranch, task)) };
    },
  ),
  postEndpoint(
    '/task/add-edit',
    {
      body: z.strictObject({
        taskTitle: text.min(1),
        taskTypeId: existingId('TaskType'),
        taskStatusId: status,
        eventDurationId: existingId('TaskEventDuration'),
        remindMeDate: localTime,
        dueDate: localTime,
        notes: text,
        frontendBatchId,
        morphs: z.array(entity),
        id: id.optional(),
      }),
    },
    ({ ranch, body }) => {
      const { id, frontendBatchId, taskTitle: name, morphs, ...details } = body;
      const edit = (id: number) => {
        const known = ranch.existing('task', id).morphs;
        const present = morphs.filter((link) => !isGone(ranch, link));
        const linked = present.map(({ id: entityId, name: entityName }) => ({
          entityId,
          entityName,
          morphStatusId:
            known.find((morph) => morph.entityId === entityId && morph.entityName === entityName)
              ?.morphStatusId ?? PENDING,
        }));
        return ranch.change('task', id, { ...details, name, morphs: linked });
      };
      const add = () => {
        const task = { ...details, name, morphs: [], isSystemGenerated: false };
        return edit(ranch.add('task', task).id);
      };
      const task = id
        ? edit(id)
        : ranch.once('task', frontendBatchId, body, add, ({ id }) => edit(id));
      return { frontendBatchId, taskMorphs: toTaskRecord(ranch, task) };
    },
  ),
  postEndpoint(
    '/task/delete',
    { body: z.strictObject({ taskIds: z.array(id).min(1), frontendBatchId }) },
    ({ ranch, body }) => {
      for (const id of body.taskIds) ranch.remove('task', id);
      return body.frontendBatchId;
    },
  ),
  postEndpoint(
    '/task-morph-status/edit',
    {
      body: z.strictObject({
        taskId: id,
        entityId: id,
        entityName,
        morphStatusId: status,
        frontendBatchId,
      }),
    },
    ({ ranch, body: { taskId, entityId, entityName, morphStatusId, frontendBatchId } }) => {
      const { morphs } = ranch.existing('task', taskId);
      ranch.change('task', taskId, {
        morphs: morphs.map((morph) =>
          morph.entityId === entityId && morph.entityName === entityName
            ? { ...morph, morphStatusId }
            : morph,
        ),
      });
      return { frontendBatchId };
    },
  ),
];
