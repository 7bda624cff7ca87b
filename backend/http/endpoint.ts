import type { ZodType, z } from 'zod';
import type { PermissionClaim } from '../catalogue/claims';
import type { SharedServices } from '../services';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { RecordKind, User } from '../store/records';

/** Parameter of each endpoint's handler: the parsed request, its sender and the shared services. */
export interface RequestContext<Query = unknown, Body = unknown> extends SharedServices {
  query: Query;
  body: Body;
  /** Records of the user's ranch. Handlers can't read or change other ranches. */
  ranch: RanchStore;
  user: StoredRecord<User>;
  token: string;
  /** Session id. Renewed tokens keep it. */
  session: number;
  /** IP address of the device that sent the request. */
  ipAddress: string;
  timeZone: string;
  locale: string | undefined;
  /** URL of the API as the sender of the request addressed it. */
  apiUrl: string;
  /** Origin of the web page that sent the request. Links in mails open the app there. */
  appOrigin: string;
  files: UploadedFile[];
}

interface PageQuery {
  ModifiedOn: number;
  PerPage: number;
  PageNo: number;
  SortBy?: string;
}

/**
 * Returns the requested page of the records that changed after `ModifiedOn`: oldest change first if
 * the request has a `SortBy`, else newest change first.
 */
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

interface EndpointOptions {
  /** The endpoint needs no access token. */
  isPublic?: true;
  /** Rejects all users except the ranch's owner. */
  ownerOnly?: true;
  /** Rejects users without this claim. */
  claim?: PermissionClaim;
  /** Accepts pictures in a multipart body. */
  acceptsFiles?: true;
  /** The response changes rarely. It has an ETag, so that browsers can cache it. */
  isCacheable?: true;
  /** The response contains a watermark (`currentUtcDateTime`) for the next request of changes. */
  returnsWatermark?: true;
}

/** Schema of a query or body, or a function that chooses it by the received data. */
type Schema = ZodType | ((received: unknown) => ZodType);
type Output<S> = S extends ZodType ? z.output<S> : never;
type Parsed<S> = S extends ZodType
  ? z.output<S>
  : S extends (received: unknown) => infer Chosen
    ? Output<Chosen>
    : undefined;

export interface Endpoint extends EndpointOptions {
  method: 'GET' | 'POST';
  path: string;
  schema: Schema | undefined;
  handle: (request: RequestContext<never, never>) => unknown;
}

/** Defines a GET endpoint. Without a schema for the query, requests with a query are rejected. */
export const defineGet = <S extends Schema | undefined>(
  path: string,
  options: EndpointOptions & { query?: S },
  handle: (request: RequestContext<Parsed<S>>) => unknown,
): Endpoint => ({ method: 'GET', path, schema: options.query, ...options, handle });

/** Defines a POST endpoint with the schema of its body. */
export const definePost = <S extends Schema>(
  path: string,
  options: EndpointOptions & { body: S },
  handle: (request: RequestContext<undefined, Parsed<S>>) => unknown,
): Endpoint => ({ method: 'POST', path, schema: options.body, ...options, handle });
