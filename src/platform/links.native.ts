import { addEventListener, getInitialURL, openURL } from 'expo-linking';
import { Platform } from 'react-native';
import { config, isProduction } from './config';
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

function fromSystem(open: (link: string) => void) {
  void getInitialURL().then((link) => link && open(link));
  const subscription = addEventListener('url', ({ url }) => open(url));
  return () => subscription.remove();
}

export const links: Links = {
  onOpen(open) {
    const told = new Set<string>();
    const stops = [
      fromSystem((link) => {
        told.add(link);
        open(link);
      }),
    ];
    // It tells the same links once more, seconds later, when somebody is typing already.
    if (devKey) stops.push(fromAttribution((link) => told.has(link) || open(link)));
    return () => {
      for (const stop of stops) stop();
    };
  },
  visit: (address) => void openURL(address).catch(console.warn),
};
