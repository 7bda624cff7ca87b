import { appleAuth, appleAuthAndroid } from '@invertase/react-native-apple-authentication';
import { GoogleSignin } from '@react-native-google-signin/google-signin';
import { randomUUID } from 'expo-crypto';
import { Platform } from 'react-native';
import { config } from './config';
import type { SocialSignIn } from './socialSignIn';

const ios = Platform.OS === 'ios';
// On an iPhone, Google's library crashes the app if the settings contain no client id for iPhones.
const isAvailable = Boolean(
  config.FIREBASE_API_KEY && config.WEB_CLIENT_ID && (!ios || config.IOS_CLIENT_ID),
);

if (isAvailable) {
  GoogleSignin.configure({
    scopes: ['https://www.googleapis.com/auth/userinfo.email'],
    webClientId: config.WEB_CLIENT_ID,
    iosClientId: config.IOS_CLIENT_ID || undefined,
    offlineAccess: true,
  });
}

/**
 * Exchanges a sign-in token from Google or Apple for a token from Firebase, because the server
 * accepts only Firebase's tokens.
 */
async function getFirebaseToken(providerId: string, credential: Record<string, string>) {
  const response = await fetch(
    `https://identitytoolkit.googleapis.com/v1/accounts:signInWithIdp?key=${config.FIREBASE_API_KEY}`,
    {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({
        requestUri: 'http://localhost',
        postBody: new URLSearchParams({ ...credential, providerId }).toString(),
        returnSecureToken: true,
      }),
    },
  );
  const { idToken, error } = (await response.json()) as {
    idToken?: string;
    error?: { message: string };
  };
  if (!idToken) throw new Error(error?.message);
  return idToken;
}

/**
 * Makes Google forget the account of the last sign-in. Google would otherwise use this account
 * again without asking the user.
 */
async function forgetGoogleUser() {
  if (!GoogleSignin.getCurrentUser()) return;
  for (const forget of [GoogleSignin.revokeAccess, GoogleSignin.signOut])
    await forget().catch((error) => console.log('googleUserLogout Exception ', error));
}

async function signInWithGoogle() {
  await forgetGoogleUser();
  try {
    // If Google's services on an Android phone are missing or too old, this shows Google's dialog
    // for installing them.
    await GoogleSignin.hasPlayServices();
    const { data } = await GoogleSignin.signIn();
    if (!data) return undefined;
    return await getFirebaseToken('google.com', {
      id_token: data.idToken ?? '',
      ...(ios && data.serverAuthCode && { access_token: data.serverAuthCode }),
    });
  } catch (cause) {
    console.log('googleLogin Exception ', cause);
    // Without a text, because Google's texts are written for developers. The user sees a general
    // message.
    throw new Error('', { cause });
  }
}

async function getAppleIdentity() {
  if (ios) {
    const { identityToken, nonce } = await appleAuth.performRequest({
      requestedOperation: appleAuth.Operation.LOGIN,
      requestedScopes: [appleAuth.Scope.EMAIL, appleAuth.Scope.FULL_NAME],
    });
    return { token: identityToken, nonce };
  }
  appleAuthAndroid.configure({
    clientId: config.SOCIAL_LOGIN_CLIENT_ID,
    redirectUri: config.SOCIAL_LOGIN_REDIRECT_URI,
    scope: appleAuthAndroid.Scope.ALL,
    responseType: appleAuthAndroid.ResponseType.ALL,
    nonce: randomUUID(),
  });
  const { id_token, nonce } = await appleAuthAndroid.signIn();
  return { token: id_token, nonce };
}

async function signInWithApple() {
  const identity = await getAppleIdentity().catch((error) => {
    console.log('Apple sign-in ended without an identity', error);
  });
  if (!identity) return undefined;
  try {
    const { token, nonce } = identity;
    return await getFirebaseToken('apple.com', { id_token: token ?? '', nonce: nonce ?? '' });
  } catch (error) {
    console.log('getAppleFirebaseAuthToken exception error', error);
    return '';
  }
}

export const socialSignIn: SocialSignIn = {
  isAvailable,
  google: signInWithGoogle,
  apple: signInWithApple,
  async signOut() {
    if (isAvailable) await GoogleSignin.signOut();
  },
};
