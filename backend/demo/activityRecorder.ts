import { ACTIVITY_KINDS } from '../activities/activityKinds';
import type { ParsedActivity } from '../activities/defineActivityKind';
import {
  formActivityBody,
  formFields,
  parseFormActivity,
  requestFormKey,
} from '../activities/formActivities';
import { recordActivity } from '../activities/recordActivity';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { INPUT_TYPES } from '../catalogue/formField';
import { withIdsOfRanch } from '../http/existingIdSchemas';
import type { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { type DemoCalendar, RANCH_TIME_ZONE } from './calendar';

/** Nobody asks for these again. */
const NO_NAME = '123123';

/** Writes down what was done, the way the application would have sent it on that day. */
export const createActivityRecorder = (
  store: Store,
  ranch: RanchStore,
  { utc, at }: DemoCalendar,
) => {
  const keep = (activity: ParsedActivity, userId: number) =>
    store.withOneTimestamp(() => recordActivity(ranch, activity, userId, RANCH_TIME_ZONE))
      .activityIds;
  /** The application names what was chosen only from lists that nobody can add to. */
  const nameOf = (form: string, dataKey: string, value: unknown) => {
    const field = formFields(form).find((field) => field.dataKey === dataKey);
    if (field?.fieldTypeId !== INPUT_TYPES.select || field.allowAddMore) return [];
    const { entityType, selectionValues } = field;
    const dataValue = entityType
      ? ranch.namesById(entityType).get(Number(value))
      : selectionValues.find(({ id }) => id === value)?.name;
    return [{ dataKey: `${entityType ?? dataKey}Name`, dataValue }];
  };
  return {
    /** Whatever is stored from now on was stored on that day. */
    setDay(day: number) {
      store.simulatedNow = at(day, 9);
    },
    /** An activity with fixed fields. */
    record(path: string, day: number, userId: number, body: object, notes = '') {
      const kind = ACTIVITY_KINDS.find((kind) => kind.path === `/activities/${path}`);
      if (!kind) throw new Error(`There is no activity ${path}`);
      const common = {
        notes,
        activityCreatedOn: utc(day, 16),
        validate: false,
        frontendBatchId: NO_NAME,
      };
      const sent = withIdsOfRanch(ranch, () => kind.body.parse({ ...body, ...common }));
      return keep(kind.parse(sent), userId);
    },
    /** An activity whose fields come from a form. */
    recordForm(
      form: string,
      day: number,
      userId: number,
      animals: number[],
      values: Record<string, unknown>,
      hour = 10,
    ) {
      const type = ACTIVITY_TYPES.find((type) => type.form === form);
      const added = {
        ActivityIdentifier: animals,
        ActivityFEBatchId: NO_NAME,
        ActivityCreatedOn: utc(day, hour),
        ActivityTypeId: type?.id,
        ActivityDate: utc(day, hour),
      };
      const filled = {
        formDataKey: requestFormKey(form),
        data: Object.entries({ ...values, ...added }).flatMap(([dataKey, value]) => [
          Array.isArray(value) ? { dataKey, dataValues: value } : { dataKey, dataValue: value },
          ...nameOf(form, dataKey, value),
        ]),
      };
      const sent = withIdsOfRanch(ranch, () => formActivityBody.parse(filled));
      return keep(parseFormActivity(sent, RANCH_TIME_ZONE), userId);
    },
  };
};

export type ActivityRecorder = ReturnType<typeof createActivityRecorder>;
