import type { ParsedActivity } from '../activities/defineActivityKind';
import { ACTIVITY_KINDS_WITH_OWN_ENDPOINT } from '../activities/kindsWithOwnEndpoint';
import {
  formActivityBodySchema,
  getFieldsOfActivityForm,
  getFormKeySentByApp,
  parseFormActivity,
} from '../activities/parseFormActivity';
import { recordActivity } from '../activities/recordActivity';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { FORM_CONTROL_TYPE_IDS } from '../catalogue/defineForm';
import { parseWithIdsOfRanch } from '../http/existingIdSchemas';
import { NO_IDEMPOTENCY_KEY, type RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { type DemoDateConverters, RANCH_TIME_ZONE } from './demoDates';

/**
 * Records past activities of the demo ranch. Creates the request that the app would have sent, and
 * stores its content without sending it.
 */
export const createActivityRecorder = (
  store: Store,
  ranch: RanchStore,
  { utc, timestamp }: DemoDateConverters,
) => {
  const sender = { session: 0, timeZone: RANCH_TIME_ZONE };
  const storeActivity = (activity: ParsedActivity, userId: number) =>
    store.withOneTimestamp(() => recordActivity(ranch, activity, userId, sender)).activityIds;
  /**
   * Returns the form entry with the name of a chosen option. The app sends the name only for lists
   * to which users can't add values.
   */
  const optionNameEntry = (form: string, dataKey: string, value: unknown) => {
    const field = getFieldsOfActivityForm(form).find((field) => field.dataKey === dataKey);
    if (field?.fieldTypeId !== FORM_CONTROL_TYPE_IDS.select || field.allowAddMore) return [];
    const { entityType, selectionValues } = field;
    const dataValue = entityType
      ? ranch.namesById(entityType).get(Number(value))
      : selectionValues.find(({ id }) => id === value)?.name;
    return [{ dataKey: `${entityType ?? dataKey}Name`, dataValue }];
  };
  return {
    /**
     * Sets the simulated day. The following records are stored as if they were entered on this day.
     */
    setDay(day: number) {
      store.simulatedNow = timestamp(day, 9);
    },
    /** Records an activity that has an API endpoint of its own. */
    record(path: string, day: number, userId: number, body: object, notes = '') {
      const kind = ACTIVITY_KINDS_WITH_OWN_ENDPOINT.find(
        (kind) => kind.path === `/activities/${path}`,
      );
      if (!kind) throw new Error(`There is no activity ${path}`);
      const common = {
        notes,
        activityCreatedOn: utc(day, 16),
        validate: false,
        frontendBatchId: NO_IDEMPOTENCY_KEY,
      };
      const parsedBody = parseWithIdsOfRanch(ranch, () => kind.body.parse({ ...body, ...common }));
      return storeActivity(kind.parse(parsedBody), userId);
    },
    /** Records an activity that is sent as a filled form. */
    recordForm(
      form: string,
      day: number,
      userId: number,
      animals: number[],
      values: Record<string, unknown>,
      hour = 10,
    ) {
      const type = ACTIVITY_TYPES.find((type) => type.form === form);
      const commonEntries = {
        ActivityIdentifier: animals,
        ActivityFEBatchId: NO_IDEMPOTENCY_KEY,
        ActivityCreatedOn: utc(day, hour),
        ActivityTypeId: type?.id,
        ActivityDate: utc(day, hour),
      };
      const formData = {
        formDataKey: getFormKeySentByApp(form),
        data: Object.entries({ ...values, ...commonEntries }).flatMap(([dataKey, value]) => [
          Array.isArray(value) ? { dataKey, dataValues: value } : { dataKey, dataValue: value },
          ...optionNameEntry(form, dataKey, value),
        ]),
      };
      const parsedBody = parseWithIdsOfRanch(ranch, () => formActivityBodySchema.parse(formData));
      return storeActivity(parseFormActivity(parsedBody, RANCH_TIME_ZONE), userId);
    },
  };
};

export type ActivityRecorder = ReturnType<typeof createActivityRecorder>;
