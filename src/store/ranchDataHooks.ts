import type { ListKind } from '@/constants/choiceLists';
import { isPermitted, type Permission } from '@/constants/userRolesAndPermissions';
import type { User } from '@/database/tables/jsonColumnContents';
import {
  findPreferenceValue,
  type PreferenceKey,
  type PreferenceValue,
} from './findPreferenceValue';
import type { ListValue } from './recordTypes';
import { useAppSelector } from './store';

// React hooks that read data from the Redux store, for use on many screens.

const emptyList: never[] = [];
const DOLLAR_ID = 5;

/**
 * Returns the values of a list from which users choose, such as all breeds:
 * `useChoiceList('Breed')`
 */
export const useChoiceList = (kind: ListKind): ListValue[] =>
  useChoiceListWithDeleted(kind).filter(({ isDelete }) => !isDelete);

/**
 * Returns the values of a list of choices, such as breeds. Includes deleted values, because old
 * records still refer to them. Select fields need them to show the name of a selected value that was
 * deleted.
 */
export const useChoiceListWithDeleted = (kind: ListKind): ListValue[] =>
  useAppSelector(({ commonEnum }) => commonEnum.commonEnum[kind]) ?? emptyList;

export const usePastures = () => useAppSelector(({ enums }) => enums.pastures);
export const useCattleGroups = () => useAppSelector(({ enums }) => enums.cattleGroups);
export const useEarTagColors = () => useAppSelector(({ animal }) => animal.earTagColors);
export const useActivityTypes = () => useAppSelector(({ activity }) => activity.activityType);

/** Returns the workers of the ranch to whom users can assign tasks. */
export const useActiveWorkers = () =>
  useAppSelector(({ worker }) => worker.workers)
    .filter(({ isActive, isDeleted }) => isActive && !isDeleted)
    .map((worker) => ({ ...worker, name: worker.fullName }));

/**
 * Returns the signed-in user. Screens that are visible without a sign-in must not use this hook.
 */
export const useUser = () => useAppSelector(({ user }) => user.userInfo) as User;

/**
 * Returns whether the signed-in user has a permission:
 * `usePermission(PERMISSIONS_CONSTANTS.ANIMAL.COW_STATUS)`
 */
export const usePermission = (permission: Permission) =>
  useAppSelector(({ user }) => isPermitted(user.claims, permission));

/**
 * Returns a setting of the ranch: `usePreference('WeightUnit')` returns a unit such as "kg", and
 * `usePreference('EIDEditable')` returns a boolean.
 */
export const usePreference = <Key extends PreferenceKey>(key: Key): PreferenceValue<Key> =>
  findPreferenceValue(
    useAppSelector(({ userPreferences }) => userPreferences.userPreferences?.userPreferences),
    key,
  );

/** Returns the server id of the currency that the ranch uses. */
export const useCurrencyId = () =>
  useAppSelector(({ userPreferences }) => {
    const chosen = userPreferences.userPreferences?.userPreferences?.find(
      ({ fieldKey }) => fieldKey === 'CurrencyUnit',
    );
    return Number(chosen?.fieldValue) || DOLLAR_ID;
  });

/** Returns the units in which the ranch measures weight and area, and its currency. */
export const useUnits = () => ({
  WeightUnit: usePreference('WeightUnit'),
  AreaUnit: usePreference('AreaUnit'),
  CurrencyUnit: usePreference('CurrencyUnit'),
});

export const useOnline = () => useAppSelector(({ network }) => network.isConnected);

/** Returns true while the app downloads the ranch's records for the first time. */
export const useIsFirstSync = () =>
  useAppSelector(({ sync }) => sync.loading && sync.lastSyncTime === '');
