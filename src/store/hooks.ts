import type { ListKind } from '@/constants/listKinds';
import { isPermitted, type Permission } from '@/constants/permissions';
import type { User } from '@/database/tables/jsonTypes';
import { type PreferenceKey, type PreferenceValue, readPreference } from './preferences';
import type { ListValue } from './rows';
import { useAppSelector } from './store';

// Hooks for the data of the store that many screens need.

const emptyList: never[] = [];
const DOLLAR_ID = 5;

/** Returns the values that users can choose from a list: `useList('Breed')` */
export const useList = (kind: ListKind): ListValue[] =>
  useListWithDeleted(kind).filter(({ isDelete }) => !isDelete);

/**
 * Returns all values of a list. Includes deleted values, because old records still refer to them.
 */
export const useListWithDeleted = (kind: ListKind): ListValue[] =>
  useAppSelector(({ commonEnum }) => commonEnum.commonEnum[kind]) ?? emptyList;

export const usePastures = () => useAppSelector(({ enums }) => enums.pastures);
export const useGroups = () => useAppSelector(({ enums }) => enums.cattleGroups);
export const useEarTagColors = () => useAppSelector(({ animal }) => animal.earTagColors);
export const useActivityTypes = () => useAppSelector(({ activity }) => activity.activityType);

/** Returns the active workers, to whom users can assign work. */
export const useWorkers = () =>
  useAppSelector(({ worker }) => worker.workers)
    .filter(({ isActive, isDeleted }) => isActive && !isDeleted)
    .map((worker) => ({ ...worker, name: worker.fullName }));

/** Returns the signed-in user. Use this hook only on screens that require a sign-in. */
export const useUser = () => useAppSelector(({ user }) => user.userInfo) as User;

/**
 * Returns whether the user has a permission:
 * `usePermission(PERMISSIONS_CONSTANTS.ANIMAL.COW_STATUS)`
 */
export const usePermission = (permission: Permission) =>
  useAppSelector(({ user }) => isPermitted(user.claims, permission));

/**
 * Returns a preference of the ranch: `usePreference('WeightUnit')` returns a unit such as "kg", and
 * `usePreference('EIDEditable')` returns a boolean.
 */
export const usePreference = <Key extends PreferenceKey>(key: Key): PreferenceValue<Key> =>
  readPreference(
    useAppSelector(({ userPreferences }) => userPreferences.userPreferences?.userPreferences),
    key,
  );

/** Returns the server id of the ranch's currency. */
export const useCurrencyId = () =>
  useAppSelector(({ userPreferences }) => {
    const chosen = userPreferences.userPreferences?.userPreferences?.find(
      ({ fieldKey }) => fieldKey === 'CurrencyUnit',
    );
    return Number(chosen?.fieldValue) || DOLLAR_ID;
  });

/** Returns the ranch's units of weight, area and currency. */
export const useUnits = () => ({
  WeightUnit: usePreference('WeightUnit'),
  AreaUnit: usePreference('AreaUnit'),
  CurrencyUnit: usePreference('CurrencyUnit'),
});

export const useOnline = () => useAppSelector(({ network }) => network.isConnected);
