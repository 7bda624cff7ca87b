import { routes } from '@/screens/routes';
import { ForgotPasswordScreen } from './ForgotPasswordScreen';
import { OnBoardingScreen } from './IntroductionSlides';
import { LoginScreen } from './LoginScreen';
import { CongratulationsScreen, HelpIsOnWayScreen, PostConfirmation } from './noticeScreens';
import { ResetPasswordScreen } from './ResetPasswordScreen';
import { SignupScreen } from './SignupScreen';
import { WorkerSignupScreen } from './WorkerSignupScreen';

/** Screens for users who are not signed in, by route name. */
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
