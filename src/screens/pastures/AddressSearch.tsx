import { Keyboard, StyleSheet, View } from 'react-native';
import { SearchField } from '@/components/fields/SearchField';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, shadowStyles, size, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import type { Position } from '@/platform/maps';
import type { FoundPlace } from '@/services/searchPlacesByName';
import { useAddressSearch } from './useAddressSearch';

interface Props {
  near: Position;
  /** Number of characters that the user must type before the search for places starts. */
  minLength: number;
  /** Called when the user types. */
  onSearch: () => void;
  onChoose: (place: FoundPlace) => void;
  /** The map. */
  children: React.ReactNode;
}

const MAX_RESULTS = 4;

/**
 * Text field above a map for finding towns and roads. The results cover the map instead of moving
 * it down.
 */
export function AddressSearch({ near, minLength, onSearch, onChoose, children }: Props) {
  const t = useTranslate();
  const { text, results, search, choose } = useAddressSearch(near, minLength);
  return (
    <View style={styles.search}>
      <SearchField
        value={text}
        onChange={(typed) => {
          onSearch();
          search(typed);
        }}
        placeholder={t('SEARCH_ON_MAP')}
      />
      {results.length > 0 && (
        <View style={styles.results}>
          {results.slice(0, MAX_RESULTS).map((place) => (
            <Touchable
              key={place.id}
              onPress={() => {
                // The phone's keyboard would cover the place on the map.
                Keyboard.dismiss();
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
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  // Contains the map, too: Android passes a tap on a result to the map if the result lies outside of
  // its parent.
  search: { gap: spacing.m },
  results: {
    position: 'absolute',
    zIndex: 1,
    top: size.search + spacing.xs,
    left: 0,
    right: 0,
    maxHeight: 200,
    overflow: 'hidden',
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.page,
    ...shadowStyles.floating,
  },
  place: { minHeight: 50, justifyContent: 'center', paddingHorizontal: spacing.l },
});
