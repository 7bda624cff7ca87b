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
import { useOnline, usePreference } from '@/store/hooks';
import { toAreaUnit } from '@/utils/areas';
import { Button } from '../Button';
import { EmptyState } from '../EmptyState';
import { LoadingScreen } from '../LoadingScreen';
import { Text } from '../Text';
import { radius, space } from '../theme';
import { scaleGrid } from './scaleGrid';

interface Props extends Omit<MapViewProps, 'onReady' | 'onFail' | 'onMove'> {
  /** Covers it while nobody knows yet where it has to open. */
  loading?: boolean;
}

/**
 * The land: a satellite picture, or paper with squares of known size where none has come. Fills what
 * it stands in. `<RanchMap label={t('MAP_VIEW')} look={{ box }}><Outline … /></RanchMap>`
 */
export function RanchMap({ loading: waiting = false, ...map }: Props) {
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
      <Land {...map} onReady={() => setState('ready')} onFail={() => setState('failed')} />
      {(waiting || state === 'loading') && <LoadingScreen />}
    </View>
  );
}

function Land({ children, ...map }: MapViewProps) {
  const t = useTranslate();
  const unit = usePreference('AreaUnit');
  const [view, setView] = useState<BoundingBox>();
  const online = useOnline();
  const paper = view && scaleGrid(view, toAreaUnit(unit));
  return (
    <>
      <MapView {...map} onMove={setView}>
        {paper && (
          <Shape
            id="squares"
            geometry={paper.lines}
            line={{ color: '#C9D2B4', width: 1 }}
            belowSatelliteLayer
          />
        )}
        {children}
      </MapView>
      {paper && !(hasSatelliteImages && online) && (
        <View style={styles.legend} pointerEvents="none">
          <View style={styles.square} />
          <Text variant="caption" color="#4B5340">
            {paper.size.replace(/ft|miles?/, (word) => t(toTranslationKey(word)))}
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
    right: space.s,
    bottom: space.s,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
    borderRadius: radius.field,
    backgroundColor: '#FFFFFFCC',
  },
  square: { width: 12, height: 12, borderWidth: 1.5, borderColor: '#8A9670' },
});
