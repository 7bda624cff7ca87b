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

interface Save {
  userId: number;
  /** The name of the kind that the record keeps. */
  activityType: string;
  /** When it was done. */
  activityDate: DateValue;
  /** When it was saved. */
  activityCreatedOn: DateValue;
  notes: string;
  /** What it earned or cost; both are stored in one write. */
  money?: NewFinance;
  /** Of a kind that only the back end knows; its form is saved as a treatment. */
  activityTypeId?: number;
}

/** An animal as an activity names it. */
export interface AnimalReference {
  /** The back end's number; 0 for an animal that it does not know yet. */
  id: number;
  animalLocalId: string;
  /** Its tag on that day, where the record shall keep it. */
  visualId?: string;
}

/** One save of an activity screen. */
export interface Activity<Animal extends AnimalReference = AnimalReference> extends Save {
  animals: Animal[];
}

/** Work on pastures, by the back end's numbers. */
export interface PastureActivity extends Save {
  pastures: number[];
}

export type AnyActivity = Activity | PastureActivity;
type AnimalOf<Saved> = Saved extends Activity<infer Animal> ? Animal : never;

export type ActivityTable = SyncedTable &
  Record<
    'activityBatch' | 'activityTypeId' | 'activityDate' | 'activityCreatedOn' | 'notes',
    SQLiteColumn
  >;

/** A stored row on its way to the back end. */
export type RowToSend<Table extends ActivityTable> = Row<Table> & {
  /** Absent for an animal that is no longer on the phone. */
  animalServerId?: number;
};

type ActivityEndpoint = {
  [Name in keyof typeof api]: (typeof api)[Name] extends (
    given: ActivityBody,
  ) => Promise<{ result: ActivityResponse }>
    ? Name
    : never;
}[keyof typeof api];

/** What one kind of activity has of its own. */
export interface KindDefinition<Table extends ActivityTable, Saved extends AnyActivity, Own> {
  name: ActivityKind;
  table: Table;
  endpoint: ActivityEndpoint;
  /** The member of a pulled record that holds what this kind alone has. */
  responseKey: string;
  /** This kind's own columns for one animal of a save, and for one pulled record. */
  row(activity: Saved, animal: AnimalOf<Saved>): NewRow<Table>;
  fromPulled(own: Own, record: ActivityRecord): NewRow<Table>;
  /** The request for one batch; what its rows share is taken from the first. */
  body(first: RowToSend<Table>, rows: RowToSend<Table>[]): ActivityBody;
  /** What the activity changes on the animal; the same columns for every row. */
  changesOnAnimal?(row: Row<Table>): NewRow<typeof animal>;
  /** A female without a breeding status is open from then on; who is in calf stays so. */
  setsOpenStatus?: true;
  /** What is stored together with the rows. */
  alsoStore?(writer: Writer, activity: Saved, rows: Row<Table>[]): Promise<void>;
  /** The animal is no longer on the ranch: nothing in the calendar is about it any more. */
  removesAnimals?: true;
  /** What analytics hear of a save besides what `telling` says of all; other kinds tell nothing. */
  analyticsProperties?(activity: Saved): Record<string, unknown>;
  /** What the rows name besides their animals. */
  references?: Reference<Row<Table>>[];
  /** Columns that the back end's answer fills. */
  columnsFromResponse?(answer: AcceptedActivity): NewRow<Table>;
  /** What the back end must know before the first batch. */
  beforeSending?(waiting: Row<Table>[]): Promise<unknown>;
  /** The store's name of saving such an activity, where it is not the kind's own. */
  operation?: PerformOperation;
}
