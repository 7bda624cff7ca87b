import { illustrations } from '@/components/illustrations';
import { setLoginData } from '@/core/session/startAndEndSession';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { NoticeScreen } from './NoticeScreen';
import { useSignInNavigation, useSignInParams } from './signInNavigation';

/**
 * Tells the user that the account was created. The button signs the user in with the data that the
 * server sent after the sign-up.
 */
export function CongratulationsScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  const { response } = useSignInParams<'CongratulationsScreen'>() ?? {};
  return (
    <NoticeScreen
      picture={<illustrations.congratulations width={320} height={240} aria-hidden />}
      title={t('CONGRATULATIONS')}
      text={[t('CREATING_ACCOUNT'), t('TWO_STEP_AWAY')]}
      buttonLabel={t(response ? 'CONTINUE' : 'SIGN_IN')}
      onPress={() =>
        response
          ? dispatch(setLoginData(response, { signedUp: true }))
          : navigation.navigate('Login')
      }
    />
  );
}
