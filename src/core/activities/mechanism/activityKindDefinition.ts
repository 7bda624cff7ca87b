import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { ActivityKind } from '@/constants/activityKinds';
import type { NewRow, Row, SyncedTable } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import type { animal } from '@/database/tables/animalsAndRanch';
import type { api } from '@/services/api';
import type {
  AcceptedActivity,
  ActivityBody,
  ActivityRecord,
  ActivityResponse,
} from '@/services/apiTypes';
import type { SaveActivityOperation } from '@/store/actionTypes';
import type { DateValue } from '@/utils/parseDates';
import type { NewFinanceRecord } from '../../finance/mapping';
import type { Reference } from './recordReferences';

interface BaseActivity {
  userId: number;
  /** The name of the activity type, which is stored with the activity. */
  activityType: string;
  /** When the activity was performed. */
  activityDate: DateValue;
  /** When the activity was saved. */
  activityCreatedOn: DateValue;
  notes: string;
  /**
   * The income or expense that results from the activity. Both are stored in the same transaction.
   */
  money?: NewFinanceRecord;
  /**
   * The server id of the activity type. Only set for types that this version of the app does not
   * know; their activities are stored as treatments.
   */
  activityTypeId?: number;
}

/** An animal for which an activity is recorded. */
export interface AnimalReference {
  /** The server id of the animal; 0 if the animal was not sent to the server yet. */
  id: number;
  animalLocalId: string;
  /** The animal's ear tag on the day of the activity. Only some kinds of activities store it. */
  visualId?: string;
}

/** An activity that a user has recorded for animals, before it is stored. */
export interface Activity<Animal extends AnimalReference = AnimalReference> extends BaseActivity {
  animals: Animal[];
}

/** An activity that a user has recorded for pastures, before it is stored. */
export interface PastureActivity extends BaseActivity {
  /** The server ids of the pastures. */
  pastures: number[];
}

export type AnyActivity = Activity | PastureActivity;
type AnimalOf<Saved> = Saved extends Activity<infer Animal> ? Animal : never;

export type ActivityTable = SyncedTable &
  Record<
    | 'activityBatch'
    | 'activityTypeId'
    | 'activityDate'
    | 'activityCreatedOn'
    | 'notes'
    | 'created_at',
    SQLiteColumn
  >;

/** A database row of an activity that is being sent to the server. */
export type ActivityRowToSend<Table extends ActivityTable> = Row<Table> & {
  /** The server id of the animal, or `undefined` if the animal is no longer stored. */
  animalServerId?: number;
};

type ActivityEndpoint = {
  [Name in keyof typeof api]: (typeof api)[Name] extends (
    given: ActivityBody,
  ) => Promise<{ result: ActivityResponse }>
    ? Name
    : never;
}[keyof typeof api];

/** Defines how one kind of activity differs from the other kinds. */
export interface ActivityKindDefinition<
  Table extends ActivityTable,
  Saved extends AnyActivity,
  Own,
> {
  name: ActivityKind;
  table: Table;
  endpoint: ActivityEndpoint;
  /** The property of a pulled record that contains the fields of this kind of activity. */
  responseKey: string;
  /** Returns the column values of this kind of activity for one animal of a saved activity. */
  row(activity: Saved, animal: AnimalOf<Saved>): NewRow<Table>;
  /** Returns the column values of this kind of activity for a pulled record. */
  fromPulled(own: Own, record: ActivityRecord): NewRow<Table>;
  /**
   * Returns the request for all rows of a batch, which is one save of an activity form. Values that
   * all rows have in common are read from `first`.
   */
  body(first: ActivityRowToSend<Table>, rows: ActivityRowToSend<Table>[]): ActivityBody;
  /**
   * Returns the columns that the activity changes on its animal. An activity kind changes the same
   * columns on every animal. An activity that no longer changes its animal returns no columns.
   */
  changesOnAnimal?(row: Row<Table>): NewRow<typeof animal>;
  /**
   * Changed columns of an event that happens only once in an animal's life. The activity that was
   * entered last sets them, even if its day is earlier, so that users can correct a wrong date.
   */
  columnsOfSingleEvent?: readonly (keyof NewRow<typeof animal>)[];
  /** True if the activity gives animals without a breeding status the status "Open". */
  setsOpenStatus?: true;
  /** Stores related data in the transaction that stores the activity. */
  alsoStore?(writer: Writer, activity: Saved, rows: Row<Table>[]): Promise<void>;
  /**
   * True if the activity means that the animal leaves the ranch, so that it must be removed from
   * all tasks.
   */
  removesAnimals?: true;
  /**
   * Returns analytics properties that only this kind of activity has. Without this function, no
   * analytics events are sent for this kind of activity.
   */
  analyticsProperties?(activity: Saved): Record<string, unknown>;
  /** References of the activity to other records than its animals, such as list values. */
  references?: Reference<Row<Table>>[];
  /** Returns the columns of the activity that are set from the server's response. */
  columnsFromResponse?(response: AcceptedActivity): NewRow<Table>;
  /** Runs before unsent activities of this kind are sent, once for all of them. */
  beforeSending?(rows: Row<Table>[]): Promise<unknown>;
  /**
   * The name of the Redux action that saves the activity, if it differs from the kind's
   * `actionStem`.
   */
  operation?: SaveActivityOperation;
}
