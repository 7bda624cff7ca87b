import { StyleSheet, View } from 'react-native';
import { DisabledReason } from '@/components/DisabledReason';
import { FloatingButton } from '@/components/FloatingButton';
import { useFullWidthScrolling } from '@/components/hooks/useFullWidthScrolling';
import { Card } from '@/components/records/Card';
import { FactTable } from '@/components/records/FactTable';
import { spacing } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { useTranslate } from '@/localization/i18n';
import { KeyboardScrollView } from '@/platform/keyboard';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import type { Animal } from '@/store/recordTypes';
import { openRoute } from '../navigation';
import { AnimalAlerts } from './AnimalAlerts';
import { AnimalPictureThumbnails } from './AnimalPictureThumbnails';
import { useAnimalProfileFacts } from './useAnimalProfileFacts';

/** Shows all stored data of an animal, with its alerts and pictures. */
export function AnimalProfile({ animal }: { animal: Animal }) {
  const t = useTranslate();
  const fullWidth = useFullWidthScrolling();
  return (
    <View style={styles.profile}>
      <KeyboardScrollView
        tabIndex={0}
        style={fullWidth.area}
        contentContainerStyle={[styles.cards, fullWidth.content]}
      >
        {animal.sv_id === 0 && <DisabledReason icon="sync" text={t('ANIMAL_NOT_SENT')} />}
        <AnimalAlerts animal={animal} />
        <AnimalPictureThumbnails pictures={animal.media ?? []} />
        {useAnimalProfileFacts(animal).map((facts, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the cards keep their order.
          <Card key={at}>
            <FactTable facts={facts} />
          </Card>
        ))}
      </KeyboardScrollView>
      <FloatingButton
        icon="pedigree"
        label={t('PEDIGREE_REPORT')}
        disabledReason={animal.isDeleted && t('DELETED')}
        onPress={() => {
          getOffBoarding(OFFBOARDING_EVENT_INFO.pedigree_button_click);
          openRoute('CattlePedigree', { animalId: animal.sv_id || animal.id });
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  profile: { flex: 1 },
  // Leaves room for the floating button below the last card.
  cards: { gap: spacing.m, paddingTop: spacing.edge, paddingBottom: 96 },
});
