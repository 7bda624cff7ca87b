import { useEffect } from 'react';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Screen } from '@/components/Screen';
import { useTranslate } from '@/localization/i18n';
import { DatabaseInUse } from '@/platform/databaseInUse';

interface Props {
  failure: unknown;
  onRetry: () => void;
}

/** Nothing can be kept without the phone's memory, so nothing else is offered. */
export function CannotStart({ failure, onRetry }: Props) {
  const t = useTranslate();
  const elsewhere = failure instanceof DatabaseInUse;
  useEffect(() => {
    if (!(failure instanceof DatabaseInUse)) return;
    let shown = true;
    failure.freed.then(
      () => shown && onRetry(),
      // Somebody works there; whoever closes that tab says so here.
      () => {},
    );
    return () => {
      shown = false;
    };
  }, [failure, onRetry]);
  return (
    <Screen footer={<Button label={t('TRY_AGAIN')} onPress={onRetry} />}>
      <EmptyState
        scene="trouble"
        message={t(elsewhere ? 'OPEN_IN_ANOTHER_TAB' : 'DATA_CANNOT_BE_OPENED')}
        description={t(
          elsewhere ? 'OPEN_IN_ANOTHER_TAB_DESCRIPTION' : 'DATA_CANNOT_BE_OPENED_DESCRIPTION',
        )}
      />
    </Screen>
  );
}
