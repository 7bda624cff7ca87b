import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { size, spacing, themeColors } from '@/components/theme';
import { usePastures } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { openRoute } from '../navigation';

/** Link that shows the name of an animal's pasture and opens the pasture. */
export function LinkToPastureOfAnimal({ animal: { pasture, pastureId } }: { animal: Animal }) {
  const currentPasture = usePastures().find(({ sv_id }) => sv_id && sv_id === pastureId);
  return (
    <Touchable
      role="link"
      disabled={!currentPasture}
      onPress={() =>
        currentPasture && openRoute('DetailPasture', { seletedPasture: currentPasture })
      }
      style={styles.link}
    >
      <Icon name="fence" size={20} color={themeColors.quiet} />
      <Text
        variant="button"
        color={currentPasture ? themeColors.link : themeColors.quiet}
        style={styles.name}
      >
        {currentPasture?.name ?? pasture}
      </Text>
      {currentPasture && <Icon name="right" size={18} color={themeColors.link} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: spacing.s, minHeight: size.touch },
  name: { flexShrink: 1 },
});
