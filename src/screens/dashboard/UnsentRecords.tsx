import { useState } from 'react';
import { View } from 'react-native';
import { Banner } from '@/components/Banner';
import { Button } from '@/components/Button';
import { useDataVersion } from '@/components/hooks/useDataVersion';
import { useRead } from '@/components/hooks/useRead';
import { Row } from '@/components/records/Row';
import { BottomSheet } from '@/components/sheets/BottomSheet';
import { Text } from '@/components/Text';
import { space, tone } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useAppSelector } from '@/store/store';
import { findUnsentRecords } from '@/sync/push';

/** Of a whole herd the first tags say enough. */
const NAMED = 6;

const named = (which: string[]) =>
  which.filter(Boolean).slice(0, NAMED).join(', ') + (which.length > NAMED ? ' …' : '');

/**
 * Says whether everything has reached the back end. What that does not take is told with the reason:
 * somebody has to act, or it waits for ever.
 */
export function UnsentRecords() {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const told = Object.values(useAppSelector(({ sync }) => sync.refused)).flat();
  const syncing = useAppSelector(({ sync }) => sync.loading);
  const { data: waiting } = useRead(findUnsentRecords, syncing, useDataVersion());
  // What was refused may have been deleted since.
  const refused = waiting?.length === 0 ? [] : told;
  if (refused.length === 0 && !open) {
    return !!waiting?.length && !syncing && <Text color={tone.quiet}>{t('WAITS_FOR_SYNC')}</Text>;
  }
  return (
    <View style={{ paddingTop: space.s }}>
      <Banner
        kind="error"
        text={t(refused.length === 1 ? 'RECORD_NOT_SENT' : 'RECORDS_NOT_SENT').replace(
          '$',
          String(refused.length),
        )}
        action={<Button look="quiet" label={t('VIEW')} onPress={() => setOpen(true)} />}
      />
      <BottomSheet open={open} onClose={() => setOpen(false)} title={t('NOT_SENT')}>
        <Text>{t('NOT_SENT_DESCRIPTION')}</Text>
        {refused.map(({ what, which, why }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same may be refused twice.
          <Row key={at} title={t(toTranslationKey(what))} text={named(which)}>
            <Text color={tone.errorText}>{why}</Text>
          </Row>
        ))}
      </BottomSheet>
    </View>
  );
}
