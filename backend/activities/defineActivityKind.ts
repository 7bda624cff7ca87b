import { type ZodRawShape, z } from 'zod';
import { frontendBatchId, text, utcTime } from '../http/valueSchemas';
import type { Animal } from '../store/records';

/** The part of an activity that concerns one animal or pasture. */
export interface ActivityEntry {
  /** Id of the animal, or 0 if the activity was done to a pasture. */
  animalId: number;
  /** Date of the activity for this animal, which can differ from that of the others. */
  date: string;
  /** Fields that only this kind of activity has, in the format of responses. */
  values: Record<string, unknown>;
  /**
   * Returns the changed fields of the animal. `toLocalDay` converts a time to a day in the phone's
   * time zone.
   */
  effect?: (toLocalDay: (date: string) => string) => Partial<Animal>;
  /** Sets the animal's breeding status to "open" if it has none. */
  setsOpenStatus?: boolean;
}

export interface ParsedActivity {
  activityTypeId: number;
  activityDate: string;
  activityCreatedOn: string;
  notes: string;
  frontendBatchId: string;
  /** Name of the response field that contains the `values` of an entry. */
  responseKey: string;
  /** True if the animals leave the ranch by this activity (death or sale). */
  animalsLeaveRanch?: boolean;
  activityEntries: ActivityEntry[];
}

const commonFields = {
  notes: text,
  activityCreatedOn: utcTime,
  validate: z.literal(false),
  frontendBatchId,
};

type Body<Fields extends ZodRawShape> = z.output<z.ZodObject<Fields>>;

interface ActivityKindDefinition<Fields extends ZodRawShape> {
  /** Id of the activity type, or a function that returns it if several types share the request. */
  typeId: number | ((body: Body<Fields>) => number);
  path: string;
  /** Name of the response field that contains the `values` of an entry. */
  responseKey: string;
  /** Schemas of the fields that only this kind has. */
  body: Fields;
  /** True if the animals leave the ranch by this activity (death or sale). */
  animalsLeaveRanch?: true;
  /** Name of the field with the date of the whole activity. */
  date: keyof Fields & string;
  activityEntries: (body: Body<Fields>) => ActivityEntry[];
}

interface ActivityKind {
  path: string;
  body: z.ZodType;
  parse: (body: unknown) => ParsedActivity;
}

/**
 * Defines a kind of activity that has a request of its own, in contrast to activities with a form.
 */
export const defineActivityKind = <Fields extends ZodRawShape>(
  kind: ActivityKindDefinition<Fields>,
): ActivityKind => ({
  path: kind.path,
  body: z.strictObject({ ...commonFields, ...kind.body }),
  parse: (body) => {
    const { notes, activityCreatedOn, validate, frontendBatchId, ...rest } = body as Body<
      typeof commonFields
    >;
    const kindFields = rest as Body<Fields>;
    return {
      activityTypeId: typeof kind.typeId === 'function' ? kind.typeId(kindFields) : kind.typeId,
      activityDate: String(kindFields[kind.date as keyof typeof kindFields]),
      activityCreatedOn,
      notes,
      frontendBatchId,
      responseKey: kind.responseKey,
      animalsLeaveRanch: kind.animalsLeaveRanch,
      activityEntries: kind.activityEntries(kindFields),
    };
  },
});

/** Returns an entry with the same data for each animal. */
export const sameEntryForEachAnimal = (
  animals: number[],
  entry: Omit<ActivityEntry, 'animalId'>,
): ActivityEntry[] => animals.map((animalId) => ({ animalId, ...entry }));
