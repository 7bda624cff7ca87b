import { StyleSheet, View } from 'react-native';
import { SearchField } from '@/components/fields/SearchField';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { radius, shadow, size, space, tone } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import type { Position } from '@/platform/maps';
import type { FoundPlace } from '@/services/placeSearch';
import { useAddressSearch } from './useAddressSearch';

interface Props {
  near: Position;
  /** How many characters are enough to search for. */
  shortest: number;
  onChoose: (place: FoundPlace) => void;
}

const SHOWN = 4;

/** Finds towns and roads by name. What it finds lies over the map below, which keeps its place. */
export function AddressSearch({ near, shortest, onChoose }: Props) {
  const t = useTranslate();
  const { text, found, search, choose } = useAddressSearch(near, shortest);
  return (
    <View style={styles.search}>
      <SearchField value={text} onChange={search} placeholder={t('SEARCH_ON_MAP')} />
      {found.length > 0 && (
        <View style={styles.found}>
          {found.slice(0, SHOWN).map((place) => (
            <Touchable
              key={place.id}
              onPress={() => {
                choose(place);
                onChoose(place);
              }}
              style={styles.place}
            >
              <Text numberOfLines={2}>{place.place_name}</Text>
            </Touchable>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  search: { zIndex: 1 },
  found: {
    position: 'absolute',
    top: size.search + space.xs,
    left: 0,
    right: 0,
    maxHeight: 200,
    overflow: 'hidden',
    borderRadius: radius.field,
    backgroundColor: tone.page,
    ...shadow.floating,
  },
  place: { minHeight: 50, justifyContent: 'center', paddingHorizontal: space.l },
});
