const mockGoogle = {};

jest.mock('react-native', () => ({ Platform: { OS: 'android' } }));
jest.mock('expo-crypto', () => ({}));
jest.mock('@invertase/react-native-apple-authentication', () => ({}));
jest.mock('@react-native-google-signin/google-signin', () => ({ GoogleSignin: mockGoogle }));
jest.mock('./config', () => ({ config: { FIREBASE_API_KEY: 'key', WEB_CLIENT_ID: 'id' } }));

const fail = async () => {
  throw new Error('12500: A non-recoverable sign in failure occurred');
};

test.each([
  ['accepted', {}, { idToken: 'F' }, 'F'],
  [
    'accepted, although the last account cannot be revoked',
    { revokeAccess: fail },
    { idToken: 'F' },
    'F',
  ],
  ['cancelled by the user', { signIn: async () => ({ data: null }) }, {}, undefined],
  ['without Google Play services', { hasPlayServices: fail }, {}, new Error('')],
  ['failed', { signIn: fail }, {}, new Error('')],
  ['refused by Firebase', {}, { error: { message: 'INVALID_IDP_RESPONSE' } }, new Error('')],
])('sign-in with Google: %s', async (_, changes, firebaseResponse, expected) => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json(firebaseResponse));
  const signOut = jest.fn(async () => null);
  const working = {
    configure() {},
    getCurrentUser: () => ({}),
    revokeAccess: async () => null,
    signOut,
    hasPlayServices: async () => true,
    signIn: async () => ({ data: { idToken: 'T' } }),
  };
  Object.assign(mockGoogle, working, changes);
  const { socialSignIn } = await import('./socialSignIn.native');
  expect(await socialSignIn.google().catch((error) => error)).toEqual(expected);
  // Otherwise, Google would not ask the user to choose an account.
  expect(signOut).toHaveBeenCalled();
});
