import { StyleSheet, View } from 'react-native';
import { PastureOutlines } from '@/components/maps/PastureOutlines';
import { SatelliteMap } from '@/components/maps/SatelliteMap';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import type { Position } from '@/platform/maps';
import type { Pasture } from '@/store/recordTypes';
import { adjustPadding } from '@/utils/mapZoomAndPadding';
import { calculateBoundingBox, closeOutline } from '@/utils/pastureGeometry';
import { PastureMapLabel } from './PastureMapLabel';

interface Props {
  pasture: Pasture;
  corners: readonly Position[];
  animals: number;
  /**
   * Called with `true` when the user starts touching the map, and with `false` when the touch ends.
   * The page must not scroll during the touch.
   */
  onTouch: (touching: boolean) => void;
}

/** Map with the outline of one pasture. */
export function SinglePastureMap({ pasture, corners, animals, onTouch }: Props) {
  const t = useTranslate();
  const box = calculateBoundingBox(corners);
  return (
    <View style={styles.map}>
      <SatelliteMap
        label={t('MAP_VIEW')}
        camera={{ box, padding: adjustPadding(box) }}
        onTouch={onTouch}
      >
        <PastureOutlines rings={[closeOutline(corners)]} />
      </SatelliteMap>
      <View style={styles.label} pointerEvents="none">
        <PastureMapLabel pasture={pasture} animals={animals} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  map: {
    height: 400,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.field,
  },
  label: { position: 'absolute', top: spacing.s, left: spacing.s, maxWidth: '90%' },
});
