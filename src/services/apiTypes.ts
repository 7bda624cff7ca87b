import type { animal, animalColumnsFromServer } from '@/database/tables/animalsAndRanch';
import type {
  IdAndName,
  Picture,
  User,
  UserPermissionClaim,
} from '@/database/tables/jsonColumnContents';

/**
 * Requests to the server and its responses. All names are spelled as the server spells them,
 * including its mistakes.
 */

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
  claims: UserPermissionClaim[];
  /** True if the user had no account before this sign-in, so that the server has created one. */
  isSocialSignup?: boolean;
}

export interface SocialSignInRequest {
  /**
   * Token from Google or Apple that proves the user's identity. Empty if the identity was not
   * confirmed.
   */
  authToken: string;
  languageId: number;
  provider: 'google' | 'apple';
}

/** Request for creating an account together with its ranch. */
export interface SignUpRequest extends SignInRequest {
  fullName: string;
  ranch: string;
  languageId: number;
  channelNote: string;
}

/**
 * Request for creating the account of an invited worker. It contains no email address, because the
 * server knows it from the invitation.
 */
export interface WorkerSignUpRequest {
  password: string;
  fullName: string;
  languageId: number;
  /** Secret text from the link in the invitation email. */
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
  /** May be empty in records that were never changed. */
  modifiedOn?: string | null;
}

/**
 * Random id that the app creates for a new record. If the app sends the record twice with this id,
 * the server still creates only one record.
 */
export interface IdempotencyKey {
  frontendBatchId: string;
}

type AnimalFields = {
  [Name in keyof typeof animalColumnsFromServer]: (typeof animal.$inferSelect)[Name] | null;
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
 * An activity of one animal, as the server sends it. The values of its activity kind are in one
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
  /**
   * Time at which the record was created. The time is in UTC, although the text contains no time
   * zone.
   */
  activityCreatedOn: string;
  notes: string | null;
  [kindProperty: string]: unknown;
}

export type ActivityBody = Record<string, unknown>;

/** The ids that the server has given to an activity of one animal after the app has uploaded it. */
export interface AcceptedActivity {
  id: number;
  activityBatchId: number;
  /** Id of the semen container, which the server may have created. Only for semen collections. */
  semenCollection?: { semenContainerId: number | null };
}

export interface ActivityResponse {
  frontendBatchId: string;
  batchId: number;
  batchName: string;
  /** One entry for each animal that the app has uploaded, in the same order as in the request. */
  activites: AcceptedActivity[];
}

export interface ActivityTypeRecord {
  id: number;
  name: string;
  activityKey: string;
  /** Key of the form with which users record this type of activity. */
  dynamicFormDataKey: string;
  isHidden: boolean;
  isNew: boolean;
  smartCard: unknown;
  svgIcon: string;
}
