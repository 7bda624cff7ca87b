import { z } from 'zod';
import { RELEASED } from '../catalogue/released';
import { get, pageOf, post } from '../http/endpoint';
import { idOf, isKnown, type Named, unknown } from '../http/references';
import { clockTime, frontendBatchId, id, paging, sorted, text, watermark } from '../http/values';
import { isDeadOrSold } from '../ranch/animal';
import { PENDING, taskRecord } from '../ranch/tasks';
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
} satisfies Record<string, [title: string, kind: Named]>;
const entityName = z.enum(Object.keys(ENTITY_TYPES) as (keyof typeof ENTITY_TYPES)[]);

const entity = z
  .strictObject({ id, name: entityName })
  .superRefine(({ id, name }, { addIssue }) => {
    if (!isKnown(ENTITY_TYPES[name][1], id)) addIssue(unknown(name, id));
  });

const status = z.int().min(1).max(5);

/** An animal that is dead, sold or deleted is in no task, whatever a request says. */
const isGone = (ranch: Ranch, { id, name }: z.output<typeof entity>) => {
  const animal = name === 'Cattle' && ranch.get('animal', id);
  return animal && (animal.isDeleted || isDeadOrSold(animal));
};

export const taskEndpoints = [
  get('/entity-types/get-all', { now: true }, ({ ranch }) => ({
    entityTypes: Object.entries(ENTITY_TYPES).map(([key, [nameToDisplay]], index) => ({
      key,
      nameToDisplay: ranch.say(nameToDisplay),
      icon: key,
      sortOrder: index + 1,
      createdOn: RELEASED,
      modifiedOn: RELEASED,
    })),
  })),
  get(
    '/task/get-all',
    {
      query: z.strictObject({
        ...sorted('ModifiedOn'),
        IncludeDeleted: z.literal('true'),
        ...paging,
        ModifiedOn: watermark,
      }),
    },
    (call) => {
      const { ranch } = call;
      const tasks = pageOf('task', call);
      return { tasks: tasks.map((task) => taskRecord(ranch, task)) };
    },
  ),
  post(
    '/task/add-edit',
    {
      body: z.strictObject({
        taskTitle: text.min(1),
        taskTypeId: idOf('TaskType'),
        taskStatusId: status,
        eventDurationId: idOf('TaskEventDuration'),
        remindMeDate: clockTime,
        dueDate: clockTime,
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
      return { frontendBatchId, taskMorphs: taskRecord(ranch, task) };
    },
  ),
  post(
    '/task/delete',
    { body: z.strictObject({ taskIds: z.array(id).min(1), frontendBatchId }) },
    ({ ranch, body }) => {
      for (const id of body.taskIds) ranch.remove('task', id);
      return body.frontendBatchId;
    },
  ),
  post(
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
