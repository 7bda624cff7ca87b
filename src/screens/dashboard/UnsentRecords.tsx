import { useState } from 'react';
import { View } from 'react-native';
import { Banner } from '@/components/Banner';
import { Button } from '@/components/Button';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { RecordListRow } from '@/components/records/RecordListRow';
import { BottomSheet } from '@/components/sheets/BottomSheet';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useAppSelector } from '@/store/store';
import { findUnsentRecords } from '@/sync/pushUnsentRecords';

const MAX_TAGS = 6;

const joinTags = (tags: string[]) =>
  tags.filter(Boolean).slice(0, MAX_TAGS).join(', ') + (tags.length > MAX_TAGS ? ' …' : '');

/**
 * Shows whether records still have to be sent to the server. Records that the server rejected are
 * listed with the reason, because the user has to correct them.
 */
export function UnsentRecords() {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const reported = Object.values(useAppSelector(({ sync }) => sync.refused)).flat();
  const syncing = useAppSelector(({ sync }) => sync.loading);
  const { data: unsent } = useLocalData(findUnsentRecords, syncing, useLocalDataVersion());
  // The user may have deleted the rejected records since the last sync. If the phone has no unsent
  // records any more, no rejected records are listed.
  const rejected = unsent?.length === 0 ? [] : reported;
  if (rejected.length === 0 && !open) {
    return (
      !!unsent?.length && !syncing && <Text color={themeColors.quiet}>{t('WAITS_FOR_SYNC')}</Text>
    );
  }
  return (
    <View style={{ paddingTop: spacing.s }}>
      <Banner
        kind="error"
        text={t(rejected.length === 1 ? 'RECORD_NOT_SENT' : 'RECORDS_NOT_SENT').replace(
          '$',
          String(rejected.length),
        )}
        action={<Button look="quiet" label={t('VIEW')} onPress={() => setOpen(true)} />}
      />
      <BottomSheet open={open} onClose={() => setOpen(false)} title={t('NOT_SENT')}>
        <Text>{t('NOT_SENT_DESCRIPTION')}</Text>
        {rejected.map(({ what, which, why }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a record may be rejected twice.
          <RecordListRow key={at} title={t(toTranslationKey(what))} text={joinTags(which)}>
            <Text color={themeColors.errorText}>{why}</Text>
          </RecordListRow>
        ))}
      </BottomSheet>
    </View>
  );
}
