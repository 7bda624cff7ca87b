import type { ZodType, z } from 'zod';
import type { PermissionClaim } from '../catalogue/claims';
import type { SharedServices } from '../services';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { RecordKind, User } from '../store/records';

/** What a handler gets to know about a request. */
export interface RequestContext<Query = unknown, Body = unknown> extends SharedServices {
  query: Query;
  body: Body;
  /** The caller's own ranch: no handler can reach another. */
  ranch: RanchStore;
  user: StoredRecord<User>;
  token: string;
  /** Stays the same while tokens are renewed. */
  session: number;
  /** The number of the device that asks. */
  address: string;
  timeZone: string;
  locale: string | undefined;
  /** Address under which the caller reaches the API. */
  apiUrl: string;
  /** Address of the page that asks; links in mails lead there. */
  page: string;
  files: UploadedFile[];
}

interface PageQuery {
  ModifiedOn: number;
  PerPage: number;
  PageNo: number;
  SortBy?: string;
}

/** The asked page of what changed; lists that take no `SortBy` begin with the newest change. */
export const changedRecordsPage = <K extends RecordKind>(
  kind: K,
  { ranch, query }: RequestContext<PageQuery>,
) =>
  ranch.page(kind, {
    since: query.ModifiedOn,
    size: query.PerPage,
    number: query.PageNo,
    isSorted: query.SortBy !== undefined,
  });

export interface UploadedFile {
  field: string;
  name: string;
  type: string;
  content: Buffer;
}

interface Rules {
  /** Answers also those who are not signed in. */
  open?: true;
  /** Only the ranch's owner may ask. */
  owner?: true;
  claim?: PermissionClaim;
  /** Takes pictures, in a multipart body. */
  files?: true;
  /** Stays as it is for a long time: who has it already is only told so. */
  lasting?: true;
  /** The answer says up to which moment the phone then knows the list. */
  now?: true;
}

type Schema = ZodType | ((sent: unknown) => ZodType);
type Output<S> = S extends ZodType ? z.output<S> : never;
type Read<S> = S extends ZodType
  ? z.output<S>
  : S extends (sent: unknown) => infer Chosen
    ? Output<Chosen>
    : undefined;

export interface Endpoint extends Rules {
  method: 'GET' | 'POST';
  path: string;
  schema: Schema | undefined;
  handle: (call: RequestContext<never, never>) => unknown;
}

/** GET: the schema is that of the query; without one the query has to be empty. */
export const defineGet = <S extends Schema | undefined>(
  path: string,
  rules: Rules & { query?: S },
  answer: (call: RequestContext<Read<S>>) => unknown,
): Endpoint => ({ method: 'GET', path, schema: rules.query, ...rules, handle: answer });

/** POST: the schema is that of the body; a function chooses it where two kinds of body share a path. */
export const definePost = <S extends Schema>(
  path: string,
  rules: Rules & { body: S },
  answer: (call: RequestContext<undefined, Read<S>>) => unknown,
): Endpoint => ({ method: 'POST', path, schema: rules.body, ...rules, handle: answer });
