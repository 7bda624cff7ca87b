import type { z } from 'zod';
import type { PlainForms } from '../../src/core/plainLists';
import { text } from '../http/values';
import type { Animal } from '../store/records';

export interface PlainList<Form = object> {
  /** How phones call the list when they ask what has changed. */
  table: string;
  /** Its four endpoints begin with it. */
  path: string;
  /** What people fill in. */
  form: { [Name in keyof Form]: z.ZodType<Form[Name]> };
  /** Whether an animal stands in the record of that number, which then can't be deleted. */
  holds?(animal: Animal, id: number): boolean;
  /** A second name for its number, which has to come along when it is deleted. */
  alsoKnownAs?: string;
}

/** Lists whose records are what people have filled in, and nothing else: the same as the application has. */
export const plainLists = {
  group: {
    table: 'cattlegroups',
    path: '/common/cattle-groups',
    form: { name: text.trim().min(1), description: text },
    holds: ({ cattleGroupIds }, id) => cattleGroupIds.includes(id),
    alsoKnownAs: 'groupId',
  },
} satisfies { [Kind in keyof PlainForms]: PlainList<PlainForms[Kind]> };

export type PlainKind = keyof typeof plainLists;
export const plainKinds = Object.keys(plainLists) as PlainKind[];
