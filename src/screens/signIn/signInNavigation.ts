import { useNavigation, useRoute } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { User } from '@/database/tables/jsonColumnContents';

/** Parameters of the sign-in screens. Most of them come from links in e-mails. */
type SignInParams = {
  OnBoarding: undefined;
  /**
   * `token` and `userId` come from a link that confirms an e-mail address; `email` is filled into
   * the sign-in form.
   */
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
