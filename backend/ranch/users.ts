import { randomUUID } from 'node:crypto';
import { findLanguageById } from '../catalogue/languages';
import { OWNER_CLAIMS, WORKER_CLAIMS } from '../catalogue/permissionClaims';
import { createBadRequestError } from '../http/apiResponsesAndErrors';
import type { SharedServices } from '../sharedServices';
import type { Accounts, Login } from '../store/accounts';
import { RanchStore, type StoredRecord } from '../store/ranchStore';
import type { User } from '../store/recordTypes';

export const OWNER_ROLE_ID = 1;
export const WORKER_ROLE_ID = 2;
const ROLE_NAMES: Record<number, string> = {
  [OWNER_ROLE_ID]: 'Ranch Owner',
  [WORKER_ROLE_ID]: 'Worker',
};

/** Converts a user to the format in which the server returns the signed-in user to the app. */
export const toUserResponse = (ranch: RanchStore, user: StoredRecord<User>, accounts: Accounts) => {
  const language = findLanguageById(user.languageId);
  return {
    id: user.id,
    userUUID: user.userUUID,
    fullName: user.fullName,
    email: user.email,
    roleId: user.roleId,
    roleName: ranch.translate(ROLE_NAMES[user.roleId] ?? ''),
    ranchName: ranch.getOrThrow('ranch', ranch.id).name,
    languageName: language.name,
    languageLocale: language.locale,
    animalCount: ranch.count('animal'),
    preferences: null,
    deviceIds: accounts.deviceIds({ ranch: ranch.id, user: user.id }),
    claims: user.claims,
  };
};

/** Converts a user to the format in which the server returns workers to the app. */
export const toWorkerResponse = (ranch: RanchStore, user: StoredRecord<User>) => ({
  id: user.id,
  fullName: user.fullName,
  email: user.email,
  languageId: user.languageId,
  languageLocale: findLanguageById(user.languageId).locale,
  cellNumber: user.phoneNumber,
  phoneNumber: user.phoneNumber,
  animalCount: ranch.count('animal'),
  isActive: user.isActive,
  roleId: user.roleId,
  roleName: ranch.translate(ROLE_NAMES[user.roleId] ?? ''),
  isEmailVerified: user.isEmailVerified,
  isDeleted: user.isDeleted,
  createdOn: user.createdOn,
  modifiedOn: user.modifiedOn,
});

/**
 * Returns the id and name of the ranch, or `null` if the ranch has no name yet. Users who sign up
 * with Google or Apple enter the ranch's name afterwards.
 */
const toNamedRanch = (ranch: RanchStore) => {
  const { id, name } = ranch.getOrThrow('ranch', ranch.id);
  return name ? { id, name } : null;
};

/**
 * Creates a session for a user. Returns the response to the sign-in or sign-up, which contains the
 * tokens.
 */
export const startSession = ({ store, accounts }: SharedServices, login: Login) => {
  const ranch = new RanchStore(store, login.ranch);
  const current = ranch.getOrThrow('user', login.user);
  // An invited worker may also sign in with Google or Apple, or after a reset of the password,
  // without ever using the invitation.
  const user = current.isActive ? current : ranch.update('user', current.id, { isActive: true });
  return {
    ...accounts.openSession({ ranch: login.ranch, user: login.user }),
    user: toUserResponse(ranch, user, accounts),
    ranch: toNamedRanch(ranch),
    claims: user.claims,
  };
};

type NewUser = Pick<User, 'fullName' | 'email' | 'languageId' | 'roleId'> & Partial<User>;

/**
 * Adds a user and the user's login to a ranch. If the password is `null`, the user can't sign in
 * yet.
 */
export const addUser = (
  accounts: Accounts,
  ranch: RanchStore,
  details: NewUser,
  password: string | null,
): StoredRecord<User> => {
  if (accounts.findLogin(details.email))
    throw createBadRequestError('This email address is already registered.');
  const user = ranch.add('user', {
    userUUID: randomUUID(),
    phoneNumber: '',
    isActive: password !== null,
    isEmailVerified: false,
    claims: details.roleId === OWNER_ROLE_ID ? OWNER_CLAIMS : WORKER_CLAIMS,
    ...details,
  });
  accounts.addLogin(details.email, password, { ranch: ranch.id, user: user.id });
  return user;
};
