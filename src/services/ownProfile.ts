import { device } from '@/platform/device';
import { knownLanguages } from '@/store/languages';
import { store } from '@/store/store';
import { changesOf } from '@/utils/changes';
import type { ProfileBody } from './ranchRecords';

/** What the back end calls the systems that people sign in on. */
const PLATFORM_TYPE = { android: 401, ios: 402 };
export const askedFrom = () => ({ platformTypeId: PLATFORM_TYPE[device.os] });

interface Profile {
  fullName?: string;
  ranchName?: string;
  languageLocale?: string;
}

/**
 * The back end takes a profile whole, and the ranch's name with it. What this device only repeats is sent
 * as others have left it by now.
 */
export function laidOver(now: Profile, profile: ProfileBody): ProfileBody {
  const state = store.getState();
  const { userInfo, ranch, language } = state.user;
  const known = { fullName: userInfo?.fullName, ranchName: ranch?.name, languageId: language?.id };
  const isOwn = ({ locale }: { locale: string }) => locale === now.languageLocale;
  const { fullName, ranchName, languageId } = profile;
  return {
    ...profile,
    fullName: now.fullName ?? fullName,
    ranchName: now.ranchName ?? ranchName,
    languageId: knownLanguages(state).find(isOwn)?.id ?? languageId,
    ...changesOf<typeof known>(known, { fullName, ranchName, languageId }),
  };
}
