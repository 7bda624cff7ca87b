import type { Claim, IdAndName, Picture, User } from '@/database/tables/jsonTypes';
import type { animal, animalFields } from '@/database/tables/ranch';

/** What travels between the phone and the back end, in the back end's spelling. */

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
  /** The account was made by this very sign-in. */
  isSocialSignup?: boolean;
}

export interface SocialSignInRequest {
  /** What the sign-in service vouches with; empty when it would not. */
  authToken: string;
  languageId: number;
  provider: 'google' | 'apple';
}

/** A new account comes with its ranch. */
export interface SignUpRequest extends SignInRequest {
  fullName: string;
  ranch: string;
  languageId: number;
  channelNote: string;
}

/** A worker accepts an invitation, which knows the address. */
export interface WorkerSignUpRequest {
  password: string;
  fullName: string;
  languageId: number;
  /** Of the mailed link. */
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

/** The phone's own name of something new: sent again, it is still one. */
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

/** One pulled activity of one animal, with one member that holds what its kind alone has. */
export interface ActivityRecord extends Timestamps {
  activityTypeId: number;
  activityType: string;
  animalId: number;
  animalVisualId: string;
  activityBatchId: number;
  activityBatch: string;
  activityDate: string;
  /** UTC without a zone. */
  activityCreatedOn: string;
  notes: string | null;
  [own: string]: unknown;
}

export type ActivityBody = Record<string, unknown>;

/** How the back end names the activity of one animal. */
export interface AcceptedActivity {
  id: number;
  activityBatchId: number;
  /** Where semen was collected: the container, which may have been new. */
  semenCollection?: { semenContainerId: number | null };
}

export interface ActivityResponse {
  frontendBatchId: string;
  batchId: number;
  batchName: string;
  /** One for each animal that was sent, in that order. */
  activites: AcceptedActivity[];
}

export interface ActivityTypeRecord {
  id: number;
  name: string;
  activityKey: string;
  /** The definition from which the kind's form is drawn. */
  dynamicFormDataKey: string;
  isHidden: boolean;
  isNew: boolean;
  smartCard: unknown;
  svgIcon: string;
}
