import type { ZodType, z } from 'zod';
import type { PermissionClaim } from '../catalogue/permissionClaims';
import type { SharedServices } from '../sharedServices';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { RecordKind, User } from '../store/recordTypes';

/**
 * Parameter of the function that handles a request. Contains the parsed request, the user who sent
 * it and the shared services.
 */
export interface RequestContext<Query = unknown, Body = unknown> extends SharedServices {
  query: Query;
  body: Body;
  /** Records of the user's ranch. Endpoints can't read or change the records of other ranches. */
  ranch: RanchStore;
  user: StoredRecord<User>;
  token: string;
  /** Id of the user's session. The id stays the same when the access token is renewed. */
  session: number;
  /** IP address of the device that sent the request. */
  ipAddress: string;
  timeZone: string;
  locale: string | undefined;
  /** URL of the API with the host name that the request was sent to. */
  apiUrl: string;
  /**
   * Origin of the web page that sent the request, such as "http://localhost:8081". Links in mails
   * open the app at this origin.
   */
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
 * Returns one page of the records that changed after `ModifiedOn`. The oldest change is at the top
 * if the request contains `SortBy`, otherwise the newest change.
 */
export const findChangedRecordsPage = <K extends RecordKind>(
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
  /** True if requests to the endpoint need no access token. */
  isPublic?: true;
  /** True if only the owner of the ranch may call the endpoint. */
  ownerOnly?: true;
  /** Permission that a user needs to call the endpoint. */
  claim?: PermissionClaim;
  /** True if requests to the endpoint can contain pictures, in a multipart body. */
  acceptsFiles?: true;
  /**
   * True if the endpoint's response rarely changes. The response then has an ETag, so that browsers
   * can cache it.
   */
  isCacheable?: true;
  /**
   * True if the endpoint's response contains a watermark (`currentUtcDateTime`). The app sends the
   * watermark in its next request to get only newer changes.
   */
  returnsWatermark?: true;
}

/**
 * Schema of a query string or request body, or a function that chooses the schema by the received
 * data.
 */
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

/**
 * Defines a GET endpoint. If it has no schema for the query string, requests with a query string
 * are rejected.
 */
export const defineGetEndpoint = <S extends Schema | undefined>(
  path: string,
  options: EndpointOptions & { query?: S },
  handle: (request: RequestContext<Parsed<S>>) => unknown,
): Endpoint => ({ method: 'GET', path, schema: options.query, ...options, handle });

/** Defines a POST endpoint with the schema of its request body. */
export const definePostEndpoint = <S extends Schema>(
  path: string,
  options: EndpointOptions & { body: S },
  handle: (request: RequestContext<undefined, Parsed<S>>) => unknown,
): Endpoint => ({ method: 'POST', path, schema: options.body, ...options, handle });
