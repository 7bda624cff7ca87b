import type { Claim, IdAndName, Picture, User } from '@/database/tables/jsonTypes';
import type { animal, animalFields } from '@/database/tables/ranch';

/** Requests and responses of the server. All names have the server's spelling. */

export interface SignInRequest {
  email: string;
  password: string;
}

export interface TokenPair {
  token: string;
  refreshToken: string;
}

export interface SignInResponse extends TokenPair {
  user: User;
  ranch: IdAndName;
  claims: Claim[];
  /** True if this sign-in has created the account. */
  isSocialSignup?: boolean;
}

export interface SocialSignInRequest {
  /** Token of the sign-in service. Empty if the service did not confirm the user's identity. */
  authToken: string;
  languageId: number;
  provider: 'google' | 'apple';
}

/** Creates an account together with its ranch. */
export interface SignUpRequest extends SignInRequest {
  fullName: string;
  ranch: string;
  languageId: number;
  channelNote: string;
}

/**
 * Creates the account of an invited worker. The server knows the email address from the invitation.
 */
export interface WorkerSignUpRequest {
  password: string;
  fullName: string;
  languageId: number;
  /** Token from the link in the invitation mail. */
  token: string;
  userId: number;
}

export interface PageQuery {
  PerPage: number;
  PageNo: number;
}

export interface ModifiedSinceQuery {
  ModifiedOn?: string;
}

export interface Timestamps {
  id: number;
  createdOn: string;
  modifiedOn: string;
}

/**
 * Id that the phone creates for a new record. If a request is sent again with the same id, the
 * server does not create a second record.
 */
export interface IdempotencyKey {
  frontendBatchId: string;
}

type AnimalFields = {
  [Name in keyof typeof animalFields]: (typeof animal.$inferSelect)[Name] | null;
};

export interface AnimalRecord extends Timestamps, AnimalFields {
  visualId: string;
  name: string | null;
  notes: string | null;
  isDeleted: boolean;
  deathCauseName: string | null;
  deathCauseId: number | null;
  birthDate: string | null;
  weaningDate: string | null;
  yearlingDate: string | null;
  castrationDate: string | null;
  deathCauseDate: string | null;
  purchaseDate: string | null;
  expectedCalvingDate: string | null;
  purchaseWeight: number | null;
  purchasePrice: number | null;
  sireName: string | null;
  damName: string | null;
  cattleGroups: IdAndName[] | null;
  deathCauses: IdAndName[] | null;
  media: Picture[] | null;
}

export type AnimalBody = Record<string, unknown>;

export interface BatchRecord extends Timestamps {
  guid: string;
  userId: number;
  activityTypeId: number;
  activityDate: string;
  notes: string | null;
}

/**
 * An activity of one animal, as pulled from the server. Properties of its kind are in one
 * additional property, such as `semenCollection`.
 */
export interface ActivityRecord extends Timestamps {
  activityTypeId: number;
  activityType: string;
  animalId: number;
  animalVisualId: string;
  activityBatchId: number;
  activityBatch: string;
  activityDate: string;
  /** Time of creation in UTC, without a time zone in the text. */
  activityCreatedOn: string;
  notes: string | null;
  [kindProperty: string]: unknown;
}

export type ActivityBody = Record<string, unknown>;

/** The server's ids for an uploaded activity of one animal. */
export interface AcceptedActivity {
  id: number;
  activityBatchId: number;
  /** Only for semen collections: the container, which the server may have created. */
  semenCollection?: { semenContainerId: number | null };
}

export interface ActivityResponse {
  frontendBatchId: string;
  batchId: number;
  batchName: string;
  /** One entry for each uploaded animal, in the same order. */
  activites: AcceptedActivity[];
}

export interface ActivityTypeRecord {
  id: number;
  name: string;
  activityKey: string;
  /** Key of the form definition for this type of activity. */
  dynamicFormDataKey: string;
  isHidden: boolean;
  isNew: boolean;
  smartCard: unknown;
  svgIcon: string;
}
