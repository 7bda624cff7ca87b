import { z } from 'zod';
import { BUILT_IN_LISTS_CHANGED_ON } from '../catalogue/builtInListsChangedOn';
import {
  defineGetEndpoint,
  definePostEndpoint,
  findChangedRecordsPage,
} from '../http/defineEndpoint';
import {
  createUnknownIdMessage,
  existingIdSchema,
  isIdOfExistingRecord,
  type ReferenceKind,
} from '../http/existingIdSchemas';
import {
  createSortFieldSchemas,
  frontendBatchId,
  id,
  localDateTime,
  pagingFields,
  text,
  watermark,
} from '../http/valueSchemas';
import { isDeadOrSold } from '../ranch/animalRecords';
import { planAutomaticTasks } from '../ranch/automaticTasks';
import {
  markReminderUnread,
  PENDING_TASK_STATUS_ID,
  toTaskResponse,
} from '../ranch/tasksAndReminders';
import type { RanchStore } from '../store/ranchStore';

/** Kinds of records that a task can be linked to, with the title of each kind. */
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
    if (!isIdOfExistingRecord(ENTITY_TYPES[name][1], id))
      addIssue(createUnknownIdMessage(name, id));
  });

const status = z.int().min(1).max(5);

/**
 * Returns whether an animal that a task is linked to is dead, sold or deleted. Such animals are
 * removed from tasks.
 */
const isAnimalGone = (ranch: RanchStore, { id, name }: z.output<typeof entity>) => {
  const animal = name === 'Cattle' && ranch.get('animal', id);
  return animal && (animal.isDeleted || isDeadOrSold(animal));
};

export const taskEndpoints = [
  defineGetEndpoint('/entity-types/get-all', { returnsWatermark: true }, ({ ranch }) => ({
    entityTypes: Object.entries(ENTITY_TYPES).map(([key, [nameToDisplay]], index) => ({
      key,
      nameToDisplay: ranch.translate(nameToDisplay),
      icon: key,
      sortOrder: index + 1,
      createdOn: BUILT_IN_LISTS_CHANGED_ON,
      modifiedOn: BUILT_IN_LISTS_CHANGED_ON,
    })),
  })),
  defineGetEndpoint(
    '/task/get-all',
    {
      query: z.strictObject({
        ...createSortFieldSchemas('ModifiedOn'),
        IncludeDeleted: z.literal('true'),
        ...pagingFields,
        ModifiedOn: watermark,
      }),
    },
    (request) => {
      const { ranch, store } = request;
      planAutomaticTasks(ranch, store.now());
      const tasks = findChangedRecordsPage('task', request);
      return { tasks: tasks.map((task) => toTaskResponse(ranch, task)) };
    },
  ),
  definePostEndpoint(
    '/task/add-edit',
    {
      body: z.strictObject({
        taskTitle: text.min(1),
        taskTypeId: existingIdSchema('TaskType'),
        taskStatusId: status,
        eventDurationId: existingIdSchema('TaskEventDuration'),
        remindMeDate: localDateTime,
        dueDate: localDateTime,
        notes: text,
        frontendBatchId,
        morphs: z.array(entity),
        id: id.optional(),
      }),
    },
    ({ ranch, body }) => {
      const { id, frontendBatchId, taskTitle: name, morphs, ...details } = body;
      const edit = (id: number) => {
        const { morphs: oldLinks, remindMeDate } = ranch.getOrThrow('task', id);
        if (details.remindMeDate !== remindMeDate) markReminderUnread(ranch, id);
        const links = morphs.filter((link) => !isAnimalGone(ranch, link));
        const newLinks = links.map(({ id: entityId, name: entityName }) => ({
          entityId,
          entityName,
          morphStatusId:
            oldLinks.find((morph) => morph.entityId === entityId && morph.entityName === entityName)
              ?.morphStatusId ?? PENDING_TASK_STATUS_ID,
        }));
        return ranch.update('task', id, { ...details, name, morphs: newLinks });
      };
      const add = () => {
        const task = { ...details, name, morphs: [], isSystemGenerated: false };
        return edit(ranch.add('task', task).id);
      };
      const task = id
        ? edit(id)
        : ranch.addOnce('task', frontendBatchId, body, add, ({ id }) => edit(id));
      return { frontendBatchId, taskMorphs: toTaskResponse(ranch, task) };
    },
  ),
  definePostEndpoint(
    '/task/delete',
    { body: z.strictObject({ taskIds: z.array(id).min(1), frontendBatchId }) },
    ({ ranch, body }) => {
      for (const id of body.taskIds) ranch.remove('task', id);
      return body.frontendBatchId;
    },
  ),
  definePostEndpoint(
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
      const { morphs } = ranch.getOrThrow('task', taskId);
      ranch.update('task', taskId, {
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
