import { useEffect } from 'react';
import { Button, ButtonRow } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import { DatabaseInUseError } from '@/platform/databaseInUseError';
import { NoStorageError } from '@/platform/noStorageError';
import { resetCredentials, TokensLost } from '@/services/session/credentials';

interface Props {
  failure: unknown;
  onRetry: () => void;
}

function wordsFor(failure: unknown) {
  if (failure instanceof DatabaseInUseError) return 'OPEN_IN_ANOTHER_TAB';
  if (failure instanceof NoStorageError) return 'WINDOW_KEEPS_NO_RECORDS';
  if (failure instanceof TokensLost) return 'SIGN_IN_AGAIN';
  return 'DATA_CANNOT_BE_OPENED';
}

/** Shown in place of the application when the records, or the signed-in user, can't be read. */
export function StartFailure({ failure, onRetry }: Props) {
  const t = useTranslate();
  const words = wordsFor(failure);
  useEffect(() => {
    if (!(failure instanceof DatabaseInUseError)) return;
    let shown = true;
    failure.released.then(
      () => shown && onRetry(),
      // Somebody works there; whoever closes that tab says so here.
      () => {},
    );
    return () => {
      shown = false;
    };
  }, [failure, onRetry]);
  /** Without tokens the next start leads to the sign-in screen. The records stay. */
  const signIn = () => resetCredentials().catch(console.warn).finally(onRetry);
  return (
    <Screen
      footer={
        words === 'SIGN_IN_AGAIN' ? (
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
        message={t(words)}
        description={t(`${words}_DESCRIPTION`)}
      />
    </Screen>
  );
}
