import { appleAuth, appleAuthAndroid } from '@invertase/react-native-apple-authentication';
import { GoogleSignin } from '@react-native-google-signin/google-signin';
import { randomUUID } from 'expo-crypto';
import { Platform } from 'react-native';
import { config } from './config';
import type { SocialSignIn } from './socialSignIn';

const ios = Platform.OS === 'ios';
// Without its own client Google's part for iOS would end the application.
const offered = Boolean(
  config.FIREBASE_API_KEY && config.WEB_CLIENT_ID && (!ios || config.IOS_CLIENT_ID),
);

if (offered) {
  GoogleSignin.configure({
    scopes: ['https://www.googleapis.com/auth/userinfo.email'],
    webClientId: config.WEB_CLIENT_ID,
    iosClientId: config.IOS_CLIENT_ID || undefined,
    offlineAccess: true,
  });
}

/** The back end trusts Firebase, which gives its own token for that of Google or Apple. */
async function firebaseToken(providerId: string, credential: Record<string, string>) {
  const answer = await fetch(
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
  const { idToken, error } = (await answer.json()) as {
    idToken?: string;
    error?: { message: string };
  };
  if (error) throw new Error(error.message);
  return idToken;
}

/** Otherwise the service would take the last person's account without asking. */
async function forgetGoogleUser() {
  if (!GoogleSignin.getCurrentUser()) return;
  try {
    await GoogleSignin.revokeAccess();
    await GoogleSignin.signOut();
  } catch (error) {
    console.log('googleUserLogout Exception ', error);
  }
}

async function google() {
  await forgetGoogleUser();
  try {
    const { data } = await GoogleSignin.signIn();
    if (!data?.idToken) return undefined;
    return await firebaseToken('google.com', {
      id_token: data.idToken,
      ...(ios && data.serverAuthCode && { access_token: data.serverAuthCode }),
    });
  } catch (error) {
    console.log('googleLogin Exception ', error);
    return undefined;
  }
}

async function appleIdentity() {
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

async function apple() {
  const identity = await appleIdentity().catch((error) => {
    console.log('Apple sign-in ended without an identity', error);
  });
  if (!identity) return undefined;
  try {
    const { token, nonce } = identity;
    if (!token) return '';
    return (await firebaseToken('apple.com', { id_token: token, nonce: nonce ?? '' })) ?? '';
  } catch (error) {
    console.log('getAppleFirebaseAuthToken exception error', error);
    return '';
  }
}

export const socialSignIn: SocialSignIn = {
  isAvailable: offered,
  google,
  apple,
  async signOut() {
    if (offered) await GoogleSignin.signOut();
  },
};
