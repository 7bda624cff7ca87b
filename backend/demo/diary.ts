import { FIXED_KINDS } from '../activities/fixedKinds';
import { formBody, performedForm, sentAs } from '../activities/formKinds';
import type { Performed } from '../activities/kind';
import { perform } from '../activities/perform';
import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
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
      const data = {
        ...values,
        ActivityFEBatchId: NO_NAME,
        ActivityCreatedOn: utc(day, hour),
        ActivityTypeId: type?.id,
        ActivityDate: utc(day, hour),
      };
      const entries = Object.entries(data).map(([dataKey, value]) =>
        Array.isArray(value) ? { dataKey, dataValues: value } : { dataKey, dataValue: value },
      );
      const filled = {
        formDataKey: sentAs(form),
        data: [...entries, { dataKey: 'ActivityIdentifier', dataValues: animals }],
      };
      const sent = heldAgainst(ranch, () => formBody.parse(filled));
      return keep(performedForm(sent, RANCH_ZONE), userId);
    },
  };
};

export type Diary = ReturnType<typeof openDiary>;
