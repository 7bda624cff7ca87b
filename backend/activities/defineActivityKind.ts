import { type ZodRawShape, z } from 'zod';
import { frontendBatchId, text, utcTime } from '../http/valueSchemas';
import type { Animal } from '../store/recordTypes';

/** Part of an activity that concerns one animal or pasture. */
export interface ActivityEntry {
  /** Id of the animal, or 0 if the activity was done to a pasture. */
  animalId: number;
  /**
   * Date of the activity for this animal. Other animals of the same activity can have other dates.
   */
  date: string;
  /** Fields that only this activity kind has, in the format of the server's responses. */
  values: Record<string, unknown>;
  /**
   * Returns the fields of the animal that the activity changes, with their new values. `toLocalDay`
   * converts a time to a day in the phone's time zone.
   */
  effect?: (toLocalDay: (date: string) => string) => Partial<Animal>;
  /**
   * True if the activity sets the breeding status to "open" (not pregnant) for animals that have no
   * breeding status yet.
   */
  setsOpenStatus?: boolean;
}

export interface ParsedActivity {
  activityTypeId: number;
  activityDate: string;
  activityCreatedOn: string;
  notes: string;
  frontendBatchId: string;
  /** Name of the response field that contains the fields of this activity kind. */
  responseKey: string;
  /**
   * True if the activity is a death or a sale, after which the animals are no longer on the ranch.
   */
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
  /**
   * Id of the activity type. If several activity types share an endpoint, a function that returns
   * the id for a request body.
   */
  typeId: number | ((body: Body<Fields>) => number);
  path: string;
  /** Name of the response field that contains the fields of this activity kind. */
  responseKey: string;
  /** Schemas of the request fields that only this activity kind has. */
  body: Fields;
  /**
   * True if the activity is a death or a sale, after which the animals are no longer on the ranch.
   */
  animalsLeaveRanch?: true;
  /** Name of the request field that contains the date of the activity. */
  date: keyof Fields & string;
  activityEntries: (body: Body<Fields>) => ActivityEntry[];
}

interface ActivityKind {
  path: string;
  body: z.ZodType;
  parse: (body: unknown) => ParsedActivity;
}

/**
 * Defines an activity kind that has an API endpoint of its own. Other activities are sent as filled
 * forms.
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

/** Returns one activity entry for each animal, all with the same data. */
export const createSameEntryForEachAnimal = (
  animals: number[],
  entry: Omit<ActivityEntry, 'animalId'>,
): ActivityEntry[] => animals.map((animalId) => ({ animalId, ...entry }));
