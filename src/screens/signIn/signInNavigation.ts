import { useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { User } from '@/database/tables/jsonTypes';

/** What each screen is opened with; the mailed links bring most of it. */
type SignInParams = {
  OnBoarding: undefined;
  /** `token` and `userId` confirm an e-mail address, `email` is filled in. */
  Login: { token?: string; userId?: string; email?: string } | undefined;
  Signup: undefined;
  WorkerSignup: { token: string; userId: string; Email: string; FullName: string };
  ForgotPassword: undefined;
  ResetPassword: { token?: string } | undefined;
  PostConfirmation: { token?: string } | undefined;
  HelpIsOnWay: undefined;
  CongratulationsScreen: { response?: { token: string; user: User } } | undefined;
};

export const useSignInNavigation = () => useNavigation<NativeStackNavigationProp<SignInParams>>();

export const useSignInParams = <Name extends keyof SignInParams>() =>
  useRoute().params as SignInParams[Name];
