import { links } from './links.native';

type Told = (result: object) => void;

const mockHeard: { system?: (event: { url: string }) => void; service?: Told } = {};

jest.mock('react-native', () => ({ Platform: { OS: 'ios' } }));
jest.mock('expo-crypto', () => ({ CryptoDigestAlgorithm: {} }));
jest.mock('./config', () => ({ config: { APP_FLYER_KEY: 'key' }, isProduction: true }));
jest.mock('expo-linking', () => ({
  getInitialURL: async () => 'https://ranch.example/?first',
  addEventListener: (_: string, hear: (event: { url: string }) => void) => {
    mockHeard.system = hear;
    return { remove() {} };
  },
}));
jest.mock('react-native-appsflyer', () => ({
  default: {
    onDeepLink(tell: Told) {
      mockHeard.service = tell;
      return () => {};
    },
    setCurrentDeviceLanguage() {},
    initSdk: async () => 'ok',
  },
}));

test('beside the attribution service the system’s links are heard, and none is opened twice for one tap', async () => {
  const opened: string[] = [];
  links.onOpen((link) => opened.push(link.split('?')[1] ?? ''));
  await new Promise(setImmediate);
  const service = (name: string) =>
    mockHeard.service?.({ status: 'success', data: { link: `https://ranch.example/?${name}` } });
  service('first');
  mockHeard.system?.({ url: 'https://ranch.example/?second' });
  service('second');
  service('before the installation');
  // Tapped once more.
  mockHeard.system?.({ url: 'https://ranch.example/?second' });
  expect(opened).toEqual(['first', 'second', 'before the installation', 'second']);
});
