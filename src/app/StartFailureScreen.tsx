import { useEffect } from 'react';
import { Button, ButtonRow } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import { DatabaseInUseError } from '@/platform/databaseInUseError';
import { NoBrowserStorageError } from '@/platform/noBrowserStorageError';
import { onReturnToApp } from '@/platform/returnToApp';
import { resetCredentials, TokensLostError } from '@/services/session/signInTokens';

interface Props {
  failure: unknown;
  onRetry: () => void;
}

function getMessageKey(failure: unknown) {
  if (failure instanceof DatabaseInUseError) return 'OPEN_IN_ANOTHER_TAB';
  if (failure instanceof NoBrowserStorageError) return 'WINDOW_KEEPS_NO_RECORDS';
  if (failure instanceof TokensLostError) return 'SIGN_IN_AGAIN';
  return 'DATA_CANNOT_BE_OPENED';
}

/**
 * Error screen that appears if the app can't start, because it can't read the database or the
 * sign-in tokens.
 */
export function StartFailureScreen({ failure, onRetry }: Props) {
  const t = useTranslate();
  const messageKey = getMessageKey(failure);
  useEffect(() => {
    if (failure instanceof DatabaseInUseError) return;
    // A push notification can start the app after the phone has restarted, while it is still locked
    // and the app can't read any data. The app starts again when the user opens it.
    return onReturnToApp(onRetry);
  }, [failure, onRetry]);
  useEffect(() => {
    if (!(failure instanceof DatabaseInUseError)) return;
    let isMounted = true;
    failure.released.then(
      () => isMounted && onRetry(),
      // The app can't start because another browser tab uses the database. The user closes that tab
      // and then presses "Try again" here.
      () => {},
    );
    return () => {
      isMounted = false;
    };
  }, [failure, onRetry]);
  /**
   * Deletes the sign-in tokens, so that the app starts with the sign-in screen the next time. The
   * ranch's records stay on the device.
   */
  const signIn = () => resetCredentials().catch(console.warn).finally(onRetry);
  return (
    <Screen
      footer={
        messageKey === 'SIGN_IN_AGAIN' ? (
          <ButtonRow>
            <Button look="secondary" label={t('TRY_AGAIN')} onPress={onRetry} />
            <Button label={t('SIGN_IN')} onPress={signIn} />
          </ButtonRow>
        ) : (
          <Button label={t('TRY_AGAIN')} onPress={onRetry} />
        )
      }
    >
      <EmptyState
        illustration="trouble"
        message={t(messageKey)}
        description={t(`${messageKey}_DESCRIPTION`)}
      />
    </Screen>
  );
}
