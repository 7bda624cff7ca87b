import { routes } from '@/screens/routes';
import { CongratulationsScreen, HelpIsOnWayScreen, PostConfirmation } from './confirmationScreens';
import { ForgotPasswordScreen } from './ForgotPasswordScreen';
import { LoginScreen } from './LoginScreen';
import { OnBoardingScreen } from './OnBoardingScreen';
import { ResetPasswordScreen } from './ResetPasswordScreen';
import { SignupScreen } from './SignupScreen';
import { WorkerSignupScreen } from './WorkerSignupScreen';

/** What somebody sees who is not signed in. */
export const signInScreens = {
  [routes.CongratulationsScreen]: CongratulationsScreen,
  [routes.OnBoarding]: OnBoardingScreen,
  [routes.Login]: LoginScreen,
  [routes.Signup]: SignupScreen,
  [routes.WorkerSignup]: WorkerSignupScreen,
  [routes.ForgotPassword]: ForgotPasswordScreen,
  [routes.PostConfirmation]: PostConfirmation,
  [routes.HelpIsOnWay]: HelpIsOnWayScreen,
  [routes.ResetPassword]: ResetPasswordScreen,
};
