import type { ListKind } from '@/constants/listKinds';
import { isPermitted, type Permission } from '@/constants/permissions';
import type { User } from '@/database/tables/jsonTypes';
import { type PreferenceKey, type PreferenceValue, readPreference } from './preferences';
import type { ListValue } from './rows';
import { useAppSelector } from './store';

// What screens read all the time, by the name that a rancher has for it.

const none: never[] = [];
const DOLLAR = 5;

/** The values that can be chosen from a list: `useList('Breed')` */
export const useList = (kind: ListKind): ListValue[] =>
  useListWithDeleted(kind).filter(({ isDelete }) => !isDelete);

/** The same with deleted values, which old records still name. */
export const useListWithDeleted = (kind: ListKind): ListValue[] =>
  useAppSelector(({ commonEnum }) => commonEnum.commonEnum[kind]) ?? none;

export const usePastures = () => useAppSelector(({ enums }) => enums.pastures);
export const useGroups = () => useAppSelector(({ enums }) => enums.cattleGroups);
export const useEarTagColors = () => useAppSelector(({ animal }) => animal.earTagColors);
export const useActivityTypes = () => useAppSelector(({ activity }) => activity.activityType);

/** Who can be named as having done some work. */
export const useWorkers = () =>
  useAppSelector(({ worker }) => worker.workers)
    .filter(({ isActive, isDeleted }) => isActive && !isDeleted)
    .map((worker) => ({ ...worker, name: worker.fullName }));

/** Who is signed in; the screens behind the sign-in have nobody else. */
export const useUser = () => useAppSelector(({ user }) => user.userInfo) as User;

/** Whether the user may do or see something: `useMay(PERMISSIONS_CONSTANTS.ANIMAL.COW_STATUS)` */
export const usePermission = (permission: Permission) =>
  useAppSelector(({ user }) => isPermitted(user.claims, permission));

/**
 * What the ranch has chosen for itself: `usePreference('WeightUnit')` is "kg",
 * `usePreference('EIDEditable')` whether that is allowed.
 */
export const usePreference = <Key extends PreferenceKey>(key: Key): PreferenceValue<Key> =>
  readPreference(
    useAppSelector(({ userPreferences }) => userPreferences.userPreferences?.userPreferences),
    key,
  );

/** The back end's number of the ranch's currency. */
export const useCurrencyId = () =>
  useAppSelector(({ userPreferences }) => {
    const chosen = userPreferences.userPreferences?.userPreferences?.find(
      ({ fieldKey }) => fieldKey === 'CurrencyUnit',
    );
    return Number(chosen?.fieldValue) || DOLLAR;
  });

/** How the ranch writes weights, land and money. */
export const useUnits = () => ({
  WeightUnit: usePreference('WeightUnit'),
  AreaUnit: usePreference('AreaUnit'),
  CurrencyUnit: usePreference('CurrencyUnit'),
});

export const useOnline = () => useAppSelector(({ network }) => network.isConnected);
