import { randomUUID } from 'node:crypto';
import { OWNER_CLAIMS, WORKER_CLAIMS } from '../catalogue/claims';
import { languageById } from '../catalogue/languages';
import { apiError } from '../http/response';
import type { Services } from '../services';
import type { Accounts, Login } from '../store/accounts';
import { Ranch, type Stored } from '../store/ranch';
import type { User } from '../store/records';

export const OWNER = 1;
export const WORKER = 2;
const ROLE_NAMES: Record<number, string> = { [OWNER]: 'Ranch Owner', [WORKER]: 'Worker' };

/** The signed-in user's own record. */
export const toUserRecord = (ranch: Ranch, user: Stored<User>, accounts: Accounts) => {
  const language = languageById(user.languageId);
  return {
    id: user.id,
    userUUID: user.userUUID,
    fullName: user.fullName,
    email: user.email,
    roleId: user.roleId,
    roleName: ranch.say(ROLE_NAMES[user.roleId] ?? ''),
    ranchName: ranch.existing('ranch', ranch.id).name,
    languageName: language.name,
    languageLocale: language.locale,
    animalCount: ranch.count('animal'),
    preferences: null,
    deviceIds: accounts.devices({ ranch: ranch.id, user: user.id }),
    claims: user.claims,
  };
};

/** Any user of the ranch as the others see them. */
export const toWorkerRecord = (ranch: Ranch, user: Stored<User>) => ({
  id: user.id,
  fullName: user.fullName,
  email: user.email,
  languageId: user.languageId,
  languageLocale: languageById(user.languageId).locale,
  cellNumber: user.phoneNumber,
  phoneNumber: user.phoneNumber,
  animalCount: ranch.count('animal'),
  isActive: user.isActive,
  roleId: user.roleId,
  roleName: ranch.say(ROLE_NAMES[user.roleId] ?? ''),
  isEmailVerified: user.isEmailVerified,
  isDeleted: user.isDeleted,
  createdOn: user.createdOn,
  modifiedOn: user.modifiedOn,
});

/** Users who sign up with another service's account name their ranch only afterwards. */
const namedRanch = (ranch: Ranch) => {
  const { id, name } = ranch.existing('ranch', ranch.id);
  return name ? { id, name } : null;
};

/** What every way of signing in answers. */
export const startSession = ({ store, accounts }: Services, login: Login) => {
  const ranch = new Ranch(store, login.ranch);
  const user = ranch.existing('user', login.user);
  return {
    ...accounts.openSession({ ranch: login.ranch, user: login.user }),
    user: toUserRecord(ranch, user, accounts),
    ranch: namedRanch(ranch),
    claims: user.claims,
  };
};

type NewUser = Pick<User, 'fullName' | 'email' | 'languageId' | 'roleId'> & Partial<User>;

/** Gives someone a place on a ranch; without a password they cannot sign in yet. */
export const addUser = (
  accounts: Accounts,
  ranch: Ranch,
  details: NewUser,
  password: string | null,
): Stored<User> => {
  if (accounts.find(details.email)) throw apiError('This email address is already registered.');
  const user = ranch.add('user', {
    userUUID: randomUUID(),
    phoneNumber: '',
    isActive: password !== null,
    isEmailVerified: false,
    claims: details.roleId === OWNER ? OWNER_CLAIMS : WORKER_CLAIMS,
    ...details,
  });
  accounts.register(details.email, password, { ranch: ranch.id, user: user.id });
  return user;
};
