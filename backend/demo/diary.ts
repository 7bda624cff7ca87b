import { fieldsOf, formBody, performedForm, sentAs } from '../activities/filledForms';
import { FIXED_KINDS } from '../activities/fixedKinds';
import type { Performed } from '../activities/kind';
import { perform } from '../activities/perform';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { INPUT } from '../catalogue/formField';
import { heldAgainst } from '../http/references';
import type { Ranch } from '../store/ranch';
import type { Store } from '../store/store';
import { type Calendar, RANCH_ZONE } from './calendar';

/** Nobody asks for these again. */
const NO_NAME = '123123';

/** Writes down what was done, the way the application would have sent it on that day. */
export const openDiary = (store: Store, ranch: Ranch, { utc, at }: Calendar) => {
  const keep = (activity: Performed, userId: number) =>
    store.atOnce(() => perform(ranch, activity, userId, RANCH_ZONE)).activityIds;
  /** The application names what was chosen only from lists that nobody can add to. */
  const nameOf = (form: string, dataKey: string, value: unknown) => {
    const field = fieldsOf(form).find((field) => field.dataKey === dataKey);
    if (field?.fieldTypeId !== INPUT.select || field.allowAddMore) return [];
    const { entityType, selectionValues } = field;
    const dataValue = entityType
      ? ranch.names(entityType).get(Number(value))
      : selectionValues.find(({ id }) => id === value)?.name;
    return [{ dataKey: `${entityType ?? dataKey}Name`, dataValue }];
  };
  return {
    /** Whatever is stored from now on was stored on that day. */
    turnTo(day: number) {
      store.past = at(day, 9);
    },
    /** An activity with fixed fields. */
    note(path: string, day: number, userId: number, body: object, notes = '') {
      const kind = FIXED_KINDS.find((kind) => kind.path === `/activities/${path}`);
      if (!kind) throw new Error(`There is no activity ${path}`);
      const common = {
        notes,
        activityCreatedOn: utc(day, 16),
        validate: false,
        frontendBatchId: NO_NAME,
      };
      const sent = heldAgainst(ranch, () => kind.body.parse({ ...body, ...common }));
      return keep(kind.performed(sent), userId);
    },
    /** An activity whose fields come from a form. */
    fill(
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
        formDataKey: sentAs(form),
        data: Object.entries({ ...values, ...added }).flatMap(([dataKey, value]) => [
          Array.isArray(value) ? { dataKey, dataValues: value } : { dataKey, dataValue: value },
          ...nameOf(form, dataKey, value),
        ]),
      };
      const sent = heldAgainst(ranch, () => formBody.parse(filled));
      return keep(performedForm(sent, RANCH_ZONE), userId);
    },
  };
};

export type Diary = ReturnType<typeof openDiary>;
