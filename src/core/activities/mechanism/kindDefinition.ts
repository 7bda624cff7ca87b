import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { ActivityKind } from '@/constants/activities';
import type { Writer } from '@/database/database';
import type { NewRow, Row, SyncedTable } from '@/database/tableManager';
import type { animal } from '@/database/tables/ranch';
import type { api } from '@/services/api';
import type {
  AcceptedActivity,
  ActivityBody,
  ActivityRecord,
  ActivityResponse,
} from '@/services/apiTypes';
import type { PerformOperation } from '@/store/actionTypes';
import type { DateValue } from '@/utils/dates';
import type { NewFinance } from '../../finance/mapping';
import type { Reference } from './references';

interface BaseActivity {
  userId: number;
  /** The name of the activity type, which is stored with the activity. */
  activityType: string;
  /** When the activity was performed. */
  activityDate: DateValue;
  /** When the activity was saved. */
  activityCreatedOn: DateValue;
  notes: string;
  /** The income or expense of the activity, which is stored in the same write. */
  money?: NewFinance;
  /** Only for types that this version of the app does not know. Their forms are stored as treatments. */
  activityTypeId?: number;
}

/** An animal of an activity. */
export interface AnimalReference {
  /** The server id of the animal; 0 if it was not sent yet. */
  id: number;
  animalLocalId: string;
  /** The animal's ear tag on the day of the activity, for kinds that store it. */
  visualId?: string;
}

/** An activity with animals, as a form saves it. */
export interface Activity<Animal extends AnimalReference = AnimalReference> extends BaseActivity {
  animals: Animal[];
}

/** An activity with pastures, as a form saves it. */
export interface PastureActivity extends BaseActivity {
  /** The server ids of the pastures. */
  pastures: number[];
}

export type AnyActivity = Activity | PastureActivity;
type AnimalOf<Saved> = Saved extends Activity<infer Animal> ? Animal : never;

export type ActivityTable = SyncedTable &
  Record<
    'activityBatch' | 'activityTypeId' | 'activityDate' | 'activityCreatedOn' | 'notes',
    SQLiteColumn
  >;

/** A row of an activity that is being sent. */
export type RowToSend<Table extends ActivityTable> = Row<Table> & {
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

/** Defines what is special about one kind of activity. */
export interface KindDefinition<Table extends ActivityTable, Saved extends AnyActivity, Own> {
  name: ActivityKind;
  table: Table;
  endpoint: ActivityEndpoint;
  /** The property of a pulled record that contains the fields of this kind. */
  responseKey: string;
  /** Returns the columns of this kind for one animal of a saved activity. */
  row(activity: Saved, animal: AnimalOf<Saved>): NewRow<Table>;
  /** Returns the columns of this kind for a pulled record. */
  fromPulled(own: Own, record: ActivityRecord): NewRow<Table>;
  /**
   * Returns the request for all rows of a batch. Values that all rows have in common are read from
   * `first`.
   */
  body(first: RowToSend<Table>, rows: RowToSend<Table>[]): ActivityBody;
  /** Returns the columns that the activity changes on the animal. They must be the same for every row. */
  changesOnAnimal?(row: Row<Table>): NewRow<typeof animal>;
  /** True if the activity sets the breeding status of an animal without one to "Open". */
  setsOpenStatus?: true;
  /** Stores related data in the write that stores the rows. */
  alsoStore?(writer: Writer, activity: Saved, rows: Row<Table>[]): Promise<void>;
  /** True if the animal leaves the ranch, so that it must be removed from all tasks. */
  removesAnimals?: true;
  /**
   * Returns the analytics properties of this kind, which `trackActivity` adds to the common ones. Kinds
   * without this function are not tracked.
   */
  analyticsProperties?(activity: Saved): Record<string, unknown>;
  /** References of the rows to other records than their animals, such as list values. */
  references?: Reference<Row<Table>>[];
  /** Returns the columns that the server's response sets. */
  columnsFromResponse?(response: AcceptedActivity): NewRow<Table>;
  /** Runs before the first batch is sent. */
  beforeSending?(rows: Row<Table>[]): Promise<unknown>;
  /** The name of the store's operation for saving, if it differs from the kind's `actionStem`. */
  operation?: PerformOperation;
}
