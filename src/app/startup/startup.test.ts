import { openedLinks } from '../../../tests/doubles/incomingAndOutgoingLinks';
import { publishedApp } from '../../../tests/doubles/newestVersionInAppStore';
import { hardware, newHardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { compareVersions, offerUpdate } from './offerUpdate';
import { parseDeepLink } from './parseDeepLink';

const mail = 'https://ranch.example/?from=mail';

test.each([
  [
    'an invitation: its token stays as written, its address gets its plus sign back',
    `${mail}&redirectTo=confirm-completion-email&token=a+b%2Fc==&Email=jo%2Branch@x.org&userId=7&FullName=Jo+Dean`,
    {
      screen: 'WorkerSignup',
      params: { token: 'a+b%2Fc==', userId: '7', Email: 'jo+ranch@x.org', FullName: 'Jo Dean' },
    },
  ],
  [
    'a plus sign that was never encoded',
    `${mail}&redirectTo=confirm-completion-email&token=a&Email=jo+ranch@x.org&userId=7&FullName=Jo`,
    {
      screen: 'WorkerSignup',
      params: { token: 'a', userId: '7', Email: 'jo+ranch@x.org', FullName: 'Jo' },
    },
  ],
  [
    'an invitation without a name',
    `${mail}&redirectTo=confirm-completion-email&token=a&Email=jo@x.org&userId=7`,
    undefined,
  ],
  [
    'a forgotten password',
    `${mail}&redirectTo=reset-password&token=a%2Bb`,
    { screen: 'ResetPassword', params: { token: 'a+b' } },
  ],
  ['no token', `${mail}&redirectTo=reset-password`, undefined],
  ['a different page', 'https://ranch.example/prices?redirectTo=x', undefined],
  ['an empty link', '', undefined],
])('parses a link from a mail: %s', (_, link, target) => {
  expect(parseDeepLink(link)).toEqual(target);
});

test.each([
  ['1.2.10', '1.2.9', 1],
  ['1.2', '1.2.0', 0],
  ['2.0', '10.0', -1],
  ['1.0.1-beta', '1.0.0', 0],
] as const)('compares version %s with %s: %s', (a, b, expected) => {
  expect(compareVersions(a, b)).toBe(expected);
  expect(compareVersions(b, a)).toBe(-expected + 0);
});

test('offers an update until the user postpones it, and again for the next version', async () => {
  hardware.replace(newHardware());
  const offers = async (version?: string) => {
    publishedApp.version = version;
    hardware.current.alerts.length = 0;
    await offerUpdate();
    return hardware.current.alerts[0];
  };

  expect(await offers(undefined)).toBeUndefined();
  expect(await offers('0.9.9')).toBeUndefined();
  (await offers('1.0.1'))?.press('Update Now');
  expect(openedLinks).toEqual(['https://shop.example/ranch-records']);
  (await offers('1.0.1'))?.press('Later');
  expect(await offers('1.0.1')).toBeUndefined();
  expect(await offers('1.0.2')).toBeDefined();
});
