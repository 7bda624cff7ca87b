import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import {
  type BoundingBox,
  hasSatelliteImages,
  MapView,
  type MapViewProps,
  Shape,
} from '@/platform/maps';
import { useOnline, usePreference } from '@/store/ranchDataHooks';
import { parseAreaUnit } from '@/utils/pastureGeometry';
import { Button } from '../Button';
import { EmptyState } from '../EmptyState';
import { LoadingScreen } from '../LoadingOverlay';
import { Text } from '../Text';
import { cornerRadius, spacing } from '../theme';
import { createMapGridLines } from './createMapGridLines';

interface Props extends Omit<MapViewProps, 'onReady' | 'onFail' | 'onMove'> {
  /** Covers the map with a spinner while the app doesn't know yet which area to show. */
  loading?: boolean;
}

/**
 * A map with satellite pictures. If there are no pictures, the map shows a grid whose squares have
 * a known size. The map is as large as its parent. `<SatelliteMap label={t('MAP_VIEW')} look={{ box
 * }}><PastureOutlines … /></SatelliteMap>`
 */
export function SatelliteMap({ loading = false, ...map }: Props) {
  const t = useTranslate();
  const [state, setState] = useState<'loading' | 'ready' | 'failed'>('loading');
  if (state === 'failed') {
    return (
      <EmptyState
        message={t('MAP_CANNOT_BE_SHOWN')}
        action={
          <Button look="outline" label={t('TRY_AGAIN')} onPress={() => setState('loading')} />
        }
      />
    );
  }
  return (
    <View style={styles.whole}>
      <MapWithGrid {...map} onReady={() => setState('ready')} onFail={() => setState('failed')} />
      {(loading || state === 'loading') && <LoadingScreen />}
    </View>
  );
}

function MapWithGrid({ children, ...map }: MapViewProps) {
  const t = useTranslate();
  const unit = usePreference('AreaUnit');
  const [view, setView] = useState<BoundingBox>();
  const online = useOnline();
  const grid = view && createMapGridLines(view, parseAreaUnit(unit));
  return (
    <>
      <MapView {...map} onMove={setView}>
        {grid && (
          <Shape
            id="squares"
            geometry={grid.lines}
            line={{ color: '#C9D2B4', width: 1 }}
            belowSatelliteLayer
          />
        )}
        {children}
      </MapView>
      {grid && !(hasSatelliteImages && online) && (
        <View style={styles.legend} pointerEvents="none">
          <View style={styles.square} />
          <Text variant="caption" color="#4B5340">
            {grid.size.replace(/ft|miles?/, (word) => t(toTranslationKey(word)))}
          </Text>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  legend: {
    position: 'absolute',
    right: spacing.s,
    bottom: spacing.s,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.s,
    paddingHorizontal: spacing.s,
    paddingVertical: spacing.xs,
    borderRadius: cornerRadius.field,
    backgroundColor: '#FFFFFFCC',
  },
  square: { width: 12, height: 12, borderWidth: 1.5, borderColor: '#8A9670' },
});
