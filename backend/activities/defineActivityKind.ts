import { type ZodRawShape, z } from 'zod';
import { frontendBatchId, text, utcTime } from '../http/valueSchemas';
import type { Animal } from '../store/records';

/** What an activity did to one animal or pasture. */
export interface ActivityEntry {
  /** 0 when it is done to a pasture. */
  animalId: number;
  /** When it took place for this one. */
  date: string;
  /** What only this kind records, as it is answered later. */
  values: Record<string, unknown>;
  /** What it changes on the animal; a day is the phone's local one. */
  effect?: (day: (date: string) => string) => Partial<Animal>;
  /** A female without a breeding status is open from then on; who is in calf stays so. */
  setsOpenStatus?: boolean;
}

export interface ParsedActivity {
  activityTypeId: number;
  activityDate: string;
  activityCreatedOn: string;
  notes: string;
  frontendBatchId: string;
  /** Name under which an answer carries the kind's own values. */
  member: string;
  /** The animals are no longer on the ranch. */
  isEnd?: boolean;
  subjects: ActivityEntry[];
}

const common = {
  notes: text,
  activityCreatedOn: utcTime,
  validate: z.literal(false),
  frontendBatchId,
};

type Body<Own extends ZodRawShape> = z.output<z.ZodObject<Own>>;

interface Definition<Own extends ZodRawShape> {
  typeId: number | ((body: Body<Own>) => number);
  path: string;
  member: string;
  body: Own;
  /** The animals are no longer on the ranch. */
  isEnd?: true;
  /** The field that dates the whole activity. */
  date: keyof Own & string;
  subjects: (body: Body<Own>) => ActivityEntry[];
}

interface ActivityKind {
  path: string;
  body: z.ZodType;
  parse: (body: unknown) => ParsedActivity;
}

/** A kind of activity whose fields are fixed. */
export const defineActivityKind = <Own extends ZodRawShape>(
  kind: Definition<Own>,
): ActivityKind => ({
  path: kind.path,
  body: z.strictObject({ ...common, ...kind.body }),
  parse: (sent) => {
    const { notes, activityCreatedOn, validate, frontendBatchId, ...rest } = sent as Body<
      typeof common
    >;
    const own = rest as Body<Own>;
    return {
      activityTypeId: typeof kind.typeId === 'function' ? kind.typeId(own) : kind.typeId,
      activityDate: String(own[kind.date as keyof typeof own]),
      activityCreatedOn,
      notes,
      frontendBatchId,
      member: kind.member,
      isEnd: kind.isEnd,
      subjects: kind.subjects(own),
    };
  },
});

/** The same for every animal. */
export const sameEntryForEachAnimal = (
  animals: number[],
  one: Omit<ActivityEntry, 'animalId'>,
): ActivityEntry[] => animals.map((animalId) => ({ animalId, ...one }));
