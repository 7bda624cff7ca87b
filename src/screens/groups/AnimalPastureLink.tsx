import { StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { size, space, tone } from '@/components/theme';
import { usePastures } from '@/store/hooks';
import type { Animal } from '@/store/rows';
import { openRoute } from '../navigation';

/** The way to where an animal stands, by the name that the place has now. */
export function AnimalPastureLink({ animal: { pasture, pastureId } }: { animal: Animal }) {
  const place = usePastures().find(({ sv_id }) => sv_id && sv_id === pastureId);
  return (
    <Touchable
      role="link"
      disabled={!place}
      onPress={() => place && openRoute('DetailPasture', { seletedPasture: place })}
      style={styles.link}
    >
      <Icon name="fence" size={20} color={tone.quiet} />
      <Text variant="button" color={place ? tone.link : tone.quiet}>
        {place?.name ?? pasture}
      </Text>
      {place && <Icon name="right" size={18} color={tone.link} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: size.touch },
});
