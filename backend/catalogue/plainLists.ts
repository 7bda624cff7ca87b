import type { z } from 'zod';
import { text } from '../http/values';
import type { Animal } from '../store/records';

export interface PlainList {
  /** How phones call the list when they ask what has changed. */
  table: string;
  /** Its four endpoints begin with it. */
  path: string;
  /** What people fill in. */
  form: z.ZodRawShape;
  /** Whether an animal stands in the record of that number, which then can't be deleted. */
  holds?(animal: Animal, id: number): boolean;
}

/** Lists whose records are what people have filled in, and nothing else. */
export const plainLists = {
  group: {
    table: 'cattlegroups',
    path: '/common/cattle-groups',
    form: { name: text.trim().min(1), description: text },
    holds: ({ cattleGroupIds }, id) => cattleGroupIds.includes(id),
  },
} satisfies Record<string, PlainList>;

export type PlainKind = keyof typeof plainLists;
export const plainKinds = Object.keys(plainLists) as PlainKind[];
