import { format } from 'date-fns/format';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { type ActivityKind, activityKinds } from '@/constants/activityKinds';
import type { Row } from '@/database/createTableManager';
import type { newTreatment } from '@/database/tables/activityTables';
import type { FormEntry } from '@/database/tables/jsonColumnContents';
import { LOCAL_TIME } from '@/utils/formatDatesForServer';
import { type DateValue, parseDateValue } from '@/utils/parseDates';
import { toServerId } from '../../shared/serverIds';
import type { Activity, ActivityKindDefinition, ActivityTable } from './activityKindDefinition';
import {
  convertPulledFormToStoredAnswers,
  isFieldAnswered,
  type ListFieldStorage,
} from './convertPulledFormToStoredAnswers';
import { createSyncedActivityKind } from './createSyncedActivityKind';
import { timestampToUtcText, toMillisecondsOrZero } from './dateConversion';
import type { Reference } from './recordReferences';

const convertTimestampToDateTime = (date: DateValue) => format(parseDateValue(date), LOCAL_TIME);

/** An activity whose form is defined by the server. */
export interface FormActivity extends Activity {
  movementDate: DateValue;
  activityFormData: FormEntry[];
  /** The key that identifies the activity's form. */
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

const dateEntry = (time: number | null, format: (time: number) => string) => ({
  dataKey: 'ActivityDate',
  dataValue: time ? format(time) : null,
});

/** Additional entries that a request can contain after the values of the form. */
const additionalEntries = {
  saved: ({ activityCreatedOn }: FormRow) => ({
    dataKey: 'ActivityCreatedOn',
    dataValue: timestampToUtcText(activityCreatedOn ?? 0),
  }),
  type: ({ activityTypeId }: FormRow) => ({
    dataKey: 'ActivityTypeId',
    dataValue: activityTypeId,
  }),
  date: ({ activityDate }: FormRow) => dateEntry(activityDate, timestampToUtcText),
  localDate: ({ activityDate }: FormRow) => dateEntry(activityDate, convertTimestampToDateTime),
};

/** The format in which an activity form is sent and pulled. */
export interface FormRequest {
  lists: ListFieldStorage;
  /** True if the request also contains form fields without a value. */
  sendsUnanswered?: true;
  /** True if the request contains the form's `ActivityDate` in local time instead of UTC. */
  sendsLocalDate?: true;
  /**
   * The additional entries of the request after the form's values. The server expects them in this
   * order.
   */
  adds: (keyof typeof additionalEntries)[];
}

interface FormDefinition<Table extends FormTable, Saved extends FormActivity, Own>
  extends FormRequest,
    Pick<
      ActivityKindDefinition<Table, Saved, Own>,
      | 'table'
      | 'responseKey'
      | 'changesOnAnimal'
      | 'setsOpenStatus'
      | 'references'
      | 'columnsFromResponse'
      | 'operation'
    >,
    Partial<Pick<ActivityKindDefinition<Table, Saved, Own>, 'row' | 'fromPulled'>> {
  name: FormKindName;
}

/** Replaces the local ids of list values that were selected in the form by their server ids. */
const formReference: Reference<Pick<FormRow, 'activityFormData'>> = (
  { activityFormData },
  serverId,
) => ({
  activityFormData: activityFormData?.map((answer) => ({
    ...answer,
    ...('dataValue' in answer && { dataValue: toServerId(answer.dataValue, serverId) }),
    ...(answer.dataValues && {
      dataValues: answer.dataValues.map((value) => toServerId(value, serverId)),
    }),
  })),
});

/** Creates a kind of activity that consists of a form, which the server defines. */
export const createFormActivityKind = <
  Table extends FormTable,
  Saved extends FormActivity = FormActivity,
  Own extends PulledForm = PulledForm,
>(
  form: FormDefinition<Table, Saved, Own>,
) =>
  createSyncedActivityKind<Table, Saved, Own>({
    ...form,
    endpoint: 'ADD_NEW_ACTIVITY_FORM',
    references: [formReference as Reference<Row<Table>>, ...(form.references ?? [])],
    row: (activity, animal) => ({
      movementDate: toMillisecondsOrZero(activity.movementDate),
      activityFormData: activity.activityFormData,
      formDataKey: activity.formDataKey,
      ...form.row?.(activity, animal),
    }),
    // A pulled activity may lack its form. Its notes are stored nevertheless.
    fromPulled: (own = {} as Own, record) => ({
      movementDate: toMillisecondsOrZero(own.activityDate),
      activityFormData: convertPulledFormToStoredAnswers(own, record.notes, form.lists),
      formDataKey: own.formDataKey,
      ...form.fromPulled?.(own, record),
    }),
    body(sent, rows) {
      const first = sent as unknown as FormRow;
      const answers = (first.activityFormData ?? []).filter(
        (answer) => form.sendsUnanswered || isFieldAnswered(answer),
      );
      const dateIndex = answers.findIndex(({ dataKey }) => dataKey === 'ActivityDate');
      if (form.sendsLocalDate && dateIndex >= 0)
        answers[dateIndex] = additionalEntries.localDate(first);
      return {
        formDataKey: activityKinds[form.name].formKey,
        data: [
          ...answers,
          {
            dataKey: 'ActivityIdentifier',
            dataValues: rows.map(({ animalServerId }) => animalServerId),
          },
          { dataKey: 'ActivityFEBatchId', dataValue: first.activityBatch },
          ...form.adds.map((name) => additionalEntries[name](first)),
        ],
      };
    },
  });
