import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';
import { addEventListener, getInitialURL, openURL } from 'expo-linking';
import { Platform } from 'react-native';
import { config, isProduction } from './config';
import { keyValueStore } from './keyValueStore';
import type { Links } from './links';

const { APP_FLYER_KEY: devKey, APP_FLYER_APP_ID: appId, WORKER_SIGNUP_DEEP_LINK_URI } = config;

/** What the attribution service makes of a link; one that was followed before the installation comes, too. */
interface Found {
  link?: string;
  deepLinkValue?: Found;
}

interface Attribution {
  onDeepLink(report: (result: { status: string; data?: Found }) => void): () => void;
  setAppInviteOneLinkID(id: string): void;
  setCurrentDeviceLanguage(language: string): void;
  initSdk(settings: Record<string, unknown>): Promise<string>;
}

function fromAttribution(open: (link: string) => void) {
  // Its own types are sources that our compiler settings refuse.
  const appsFlyer: Attribution = require('react-native-appsflyer').default;
  const stop = appsFlyer.onDeepLink(({ status, data }) => {
    const link = (data?.deepLinkValue ?? data)?.link;
    if (status === 'success' && link) open(link);
  });
  if (WORKER_SIGNUP_DEEP_LINK_URI) appsFlyer.setAppInviteOneLinkID(WORKER_SIGNUP_DEEP_LINK_URI);
  if (Platform.OS === 'ios') appsFlyer.setCurrentDeviceLanguage('EN');
  appsFlyer
    .initSdk({
      devKey,
      appId,
      // Its log holds the links, and these are as good as a password.
      isDebug: !isProduction,
      onInstallConversionDataListener: true,
      onDeepLinkListener: true,
      timeToWaitForATTUserAuthorization: 10,
    })
    .catch(console.warn);
  return stop;
}

const LAST_LINK = 'lastLink';

/**
 * Android hands the link that has once opened the application to later runs, too, and does not say
 * whether somebody has tapped it again. A digest is kept, since links hold tokens.
 */
async function isRepeated(link: string): Promise<boolean> {
  if (Platform.OS !== 'android') return false;
  const digest = await digestStringAsync(CryptoDigestAlgorithm.SHA256, link);
  const last = await keyValueStore.get(LAST_LINK);
  await keyValueStore.set(LAST_LINK, digest);
  return digest === last;
}

export const links: Links = {
  onOpen(open) {
    const told = new Set<string>();
    void getInitialURL().then(async (link) => {
      if (!link) return;
      told.add(link);
      open(link, await isRepeated(link).catch(() => false));
    });
    const subscription = addEventListener('url', ({ url }) => {
      told.add(url);
      open(url, false);
    });
    const stops = [() => subscription.remove()];
    // It tells the same links once more, seconds later, when somebody is typing already.
    if (devKey) stops.push(fromAttribution((link) => told.has(link) || open(link, false)));
    return () => {
      for (const stop of stops) stop();
    };
  },
  openExternally: (address) => void openURL(address).catch(console.warn),
};
