import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { type ActivityKind, activityKinds } from '@/constants/activities';
import type { Row } from '@/database/tableManager';
import type { newTreatment } from '@/database/tables/activities';
import type { FormEntry } from '@/database/tables/jsonTypes';
import { convertTimestampToDateTime, type DateValue } from '@/utils/dates';
import { toServerId } from '../../shared/serverIds';
import { createSyncedKind } from './createSyncedKind';
import { toTimestamp, toUtcText } from './dateConversion';
import { isAnswered, type ListFormat, toFormEntries } from './formEntries';
import type { Activity, ActivityTable, KindDefinition } from './kindDefinition';
import type { Reference } from './references';

/** One save of a form that the back end defines. */
export interface FormActivity extends Activity {
  movementDate: DateValue;
  activityFormData: FormEntry[];
  /** The definition that was filled. */
  formDataKey: string;
}

export interface PulledForm {
  activityDate?: string;
  formDataKey?: string;
}

type FormKindName = {
  [Kind in ActivityKind]: (typeof activityKinds)[Kind] extends { formKey: string } ? Kind : never;
}[ActivityKind];

type FormTable = ActivityTable & Record<'activityFormData' | 'formDataKey', SQLiteColumn>;
type FormRow = Row<typeof newTreatment>;

const date = (time: number | null, written: (time: number) => string) => ({
  dataKey: 'ActivityDate',
  dataValue: time ? written(time) : null,
});

/** What a request tells besides the animals and the batch, after the filled form. */
const additions = {
  saved: ({ activityCreatedOn }: FormRow) => ({
    dataKey: 'ActivityCreatedOn',
    dataValue: toUtcText(activityCreatedOn ?? 0),
  }),
  type: ({ activityTypeId }: FormRow) => ({
    dataKey: 'ActivityTypeId',
    dataValue: activityTypeId,
  }),
  date: ({ activityDate }: FormRow) => date(activityDate, toUtcText),
  localDate: ({ activityDate }: FormRow) => date(activityDate, convertTimestampToDateTime),
};

/** How a filled form travels. */
export interface FormRequest {
  lists: ListFormat;
  /** Questions that were left open are sent, too. */
  sendsUnanswered?: true;
  /** The date in the form itself is sent in local time. */
  sendsLocalDate?: true;
  /** What follows the form, in this order: the back end knows each kind's request by heart. */
  adds: (keyof typeof additions)[];
}

interface FormDefinition<Table extends FormTable, Saved extends FormActivity, Own>
  extends FormRequest,
    Pick<
      KindDefinition<Table, Saved, Own>,
      | 'table'
      | 'responseKey'
      | 'changesOnAnimal'
      | 'setsOpenStatus'
      | 'references'
      | 'columnsFromResponse'
      | 'operation'
    >,
    Partial<Pick<KindDefinition<Table, Saved, Own>, 'row' | 'fromPulled'>> {
  name: FormKindName;
}

/** List values that were chosen in the form. */
const chosen: Reference<Pick<FormRow, 'activityFormData'>> = ({ activityFormData }, serverId) => ({
  activityFormData: activityFormData?.map((answer) => ({
    ...answer,
    ...('dataValue' in answer && { dataValue: toServerId(answer.dataValue, serverId) }),
    ...(answer.dataValues && {
      dataValues: answer.dataValues.map((value) => toServerId(value, serverId)),
    }),
  })),
});

/** A kind of activity whose fields are a form that the back end defines. */
export const createFormKind = <
  Table extends FormTable,
  Saved extends FormActivity = FormActivity,
  Own extends PulledForm = PulledForm,
>(
  form: FormDefinition<Table, Saved, Own>,
) =>
  createSyncedKind<Table, Saved, Own>({
    ...form,
    endpoint: 'ADD_NEW_ACTIVITY_FORM',
    references: [chosen as Reference<Row<Table>>, ...(form.references ?? [])],
    row: (activity, animal) => ({
      movementDate: toTimestamp(activity.movementDate),
      activityFormData: activity.activityFormData,
      formDataKey: activity.formDataKey,
      ...form.row?.(activity, animal),
    }),
    // A record without its form keeps its notes.
    fromPulled: (own = {} as Own, record) => ({
      movementDate: toTimestamp(own.activityDate),
      activityFormData: toFormEntries(own, record.notes, form.lists),
      formDataKey: own.formDataKey,
      ...form.fromPulled?.(own, record),
    }),
    body(sent, rows) {
      const first = sent as unknown as FormRow;
      const answers = (first.activityFormData ?? []).filter(
        (answer) => form.sendsUnanswered || isAnswered(answer),
      );
      const dated = answers.findIndex(({ dataKey }) => dataKey === 'ActivityDate');
      if (form.sendsLocalDate && dated >= 0) answers[dated] = additions.localDate(first);
      return {
        formDataKey: activityKinds[form.name].formKey,
        data: [
          ...answers,
          {
            dataKey: 'ActivityIdentifier',
            dataValues: rows.map(({ animalServerId }) => animalServerId),
          },
          { dataKey: 'ActivityFEBatchId', dataValue: first.activityBatch },
          ...form.adds.map((name) => additions[name](first)),
        ],
      };
    },
  });
