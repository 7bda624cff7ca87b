import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto';
import { addEventListener, getInitialURL, openURL } from 'expo-linking';
import { Platform } from 'react-native';
import { config, isProduction } from './config';
import { keyValueStore } from './keyValueStore';
import type { Links } from './links';

const { APP_FLYER_KEY: devKey, APP_FLYER_APP_ID: appId, WORKER_SIGNUP_DEEP_LINK_URI } = config;

/**
 * Link data from AppsFlyer, the attribution service. It also reports a link that was tapped before
 * the app was installed.
 */
interface AttributedLink {
  link?: string;
  deepLinkValue?: AttributedLink;
}

interface AppsFlyer {
  onDeepLink(report: (result: { status: string; data?: AttributedLink }) => void): () => void;
  setAppInviteOneLinkID(id: string): void;
  setCurrentDeviceLanguage(language: string): void;
  initSdk(settings: Record<string, unknown>): Promise<string>;
}

function fromAttribution(open: (link: string) => void) {
  // Loaded with `require`, because the types of this package do not compile with the settings of
  // this project.
  const appsFlyer: AppsFlyer = require('react-native-appsflyer').default;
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
      // The debug log contains links, and a link can give access to an account like a password.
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
 * Returns whether the app was already started with this link. Android passes the first link to
 * later starts, too, without saying whether the user tapped it again. Only a digest of the link is
 * stored, because links contain tokens.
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
    const reportedLinks = new Set<string>();
    void getInitialURL().then(async (link) => {
      if (!link) return;
      reportedLinks.add(link);
      open(link, await isRepeated(link).catch(() => false));
    });
    const subscription = addEventListener('url', ({ url }) => {
      reportedLinks.add(url);
      open(url, false);
    });
    const stops = [() => subscription.remove()];
    // AppsFlyer reports the same links again seconds later, when the user may already be typing.
    if (devKey) stops.push(fromAttribution((link) => reportedLinks.has(link) || open(link, false)));
    return () => {
      for (const stop of stops) stop();
    };
  },
  openExternally: (address) => void openURL(address).catch(console.warn),
};
