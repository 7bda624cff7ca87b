import { links } from './incomingAndOutgoingLinks.native';

type DeepLinkListener = (result: object) => void;

const mockListeners: { system?: (event: { url: string }) => void; service?: DeepLinkListener } = {};

jest.mock('react-native', () => ({ Platform: { OS: 'ios' } }));
jest.mock('./config', () => ({ config: { APP_FLYER_KEY: 'key' }, isProduction: true }));
jest.mock('expo-linking', () => ({
  getInitialURL: async () => 'https://ranch.example/?first',
  addEventListener: (_: string, listener: (event: { url: string }) => void) => {
    mockListeners.system = listener;
    return { remove() {} };
  },
}));
jest.mock('react-native-appsflyer', () => ({
  default: {
    onDeepLink(listener: DeepLinkListener) {
      mockListeners.service = listener;
      return () => {};
    },
    setCurrentDeviceLanguage() {},
    initSdk: async () => 'ok',
  },
}));

test('links from the system and the attribution service are opened once for each tap', async () => {
  const opened: string[] = [];
  links.onOpen((link) => opened.push(link.split('?')[1] ?? ''));
  await new Promise(setImmediate);
  const service = (name: string) =>
    mockListeners.service?.({
      status: 'success',
      data: { link: `https://ranch.example/?${name}` },
    });
  service('first');
  mockListeners.system?.({ url: 'https://ranch.example/?second' });
  service('second');
  service('before the installation');
  // In this test, the user now taps the same link a second time.
  mockListeners.system?.({ url: 'https://ranch.example/?second' });
  expect(opened).toEqual(['first', 'second', 'before the installation', 'second']);
});
