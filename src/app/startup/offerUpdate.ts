import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { device } from '@/platform/device';
import { links } from '@/platform/incomingAndOutgoingLinks';
import { appStoreListing } from '@/platform/newestVersionInAppStore';
import { asyncStorage_GetKey, asyncStorage_SaveKey } from '@/utils/saveAndReadSettings';

const numbers = (version: string) => version.split('.').map((part) => Number(part) || 0);

/**
 * Compares two version numbers such as "1.10.2". Returns -1 if `a` is older than `b`, 1 if `a` is
 * newer, and 0 if they are equal. Parts that are not numbers count as 0.
 */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const [left, right] = [numbers(a), numbers(b)];
  for (let index = 0; index < Math.max(left.length, right.length); index++) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  return 0;
}

/**
 * Key under which the app stores the number of the new app version that the user does not want to
 * install yet.
 */
const UPDATED_VERSION_KEY = 'updatedVersion';

interface Postponed {
  latestVersion: string;
  currentVersion: string;
}

/**
 * Tells the user about a new version in the app store, unless the user has already postponed this
 * version.
 */
export async function offerUpdate(): Promise<void> {
  try {
    const postponed = await asyncStorage_GetKey<Postponed>(UPDATED_VERSION_KEY);
    const latestVersion = await appStoreListing.latestVersion();
    const currentVersion = device.appVersion;
    if (!latestVersion || postponed?.latestVersion === latestVersion) return;
    if (compareVersions(latestVersion, currentVersion) !== 1) return;
    const later: Postponed = { latestVersion, currentVersion };
    alert(t('UPDATE_REQUIRED'), t('UPDATE_MESSAGE_DESCRIPTION'), [
      { text: t('LATER'), onPress: () => asyncStorage_SaveKey(UPDATED_VERSION_KEY, later) },
      { text: t('UPDATE_NOW'), onPress: () => links.openExternally(appStoreListing.pageUrl) },
    ]);
  } catch (error) {
    console.log('Error checking app version:', error);
  }
}
