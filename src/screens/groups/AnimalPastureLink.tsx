import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { size, space, tone } from '@/components/theme';
import { usePastures } from '@/store/hooks';
import type { Animal } from '@/store/rows';
import { openRoute } from '../navigation';

/** Link that shows the name of an animal's pasture and opens the pasture. */
export function AnimalPastureLink({ animal: { pasture, pastureId } }: { animal: Animal }) {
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
      <Icon name="fence" size={20} color={tone.quiet} />
      <Text variant="button" color={currentPasture ? tone.link : tone.quiet}>
        {currentPasture?.name ?? pasture}
      </Text>
      {currentPasture && <Icon name="right" size={18} color={tone.link} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: size.touch },
});
