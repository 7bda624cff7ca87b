import { addEventListener, getInitialURL, openURL } from 'expo-linking';
import { Platform } from 'react-native';
import { config, isProduction } from './config';
import type { Links } from './incomingAndOutgoingLinks';

const { APP_FLYER_KEY: devKey, APP_FLYER_APP_ID: appId, WORKER_SIGNUP_DEEP_LINK_URI } = config;

/**
 * Data about a tapped link from the service AppsFlyer. AppsFlyer also reports a link that the user
 * has tapped before installing the app.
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
  // This package is loaded with `require`, because its types do not compile with the compiler
  // settings of this project.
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
      // Switches off the library's log, because it contains the links from emails, and some of
      // these links give access to an account.
      isDebug: !isProduction,
      onInstallConversionDataListener: true,
      onDeepLinkListener: true,
      timeToWaitForATTUserAuthorization: 10,
    })
    .catch(console.warn);
  return stop;
}

export const links: Links = {
  onOpen(open) {
    const reportedLinks = new Set<string>();
    const report = (link: string) => {
      reportedLinks.add(link);
      open(link);
    };
    void getInitialURL().then((link) => link && report(link));
    const subscription = addEventListener('url', ({ url }) => report(url));
    const stops = [() => subscription.remove()];
    // Ignores links that AppsFlyer reports again some seconds later, because the user may already
    // be typing on the screen that the link has opened.
    if (devKey) stops.push(fromAttribution((link) => reportedLinks.has(link) || open(link)));
    return () => {
      for (const stop of stops) stop();
    };
  },
  openExternally: (address) => void openURL(address).catch(console.warn),
};
