import { type Ref, useState } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewInstance } from 'react-native';
import { outlineStyle, PastureOutlines } from '@/components/maps/PastureOutlines';
import { RanchMap } from '@/components/maps/RanchMap';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { radius, size, space, tone, typography } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { defaultLocation, layerStyles } from '@/constants/appConstants';
import { useTranslate } from '@/localization/i18n';
import { config } from '@/platform/config';
import { links } from '@/platform/links';
import { type MapCamera, type Position, Shape } from '@/platform/maps';
import { getOffBoarding } from '@/services/analytics/events';
import type { FoundPlace } from '@/services/placeSearch';
import {
  adjustPadding,
  calculateBoundingBox,
  closeRing,
  getDynamicZoomLevel,
} from '@/utils/pastureOutlines';
import { AddressSearch } from './AddressSearch';
import { DrawingControls } from './DrawingControls';
import { DrawingHint } from './DrawingHint';
import type { DrawingEvent, OutlineDrawing } from './outlineDrawing';

interface Props {
  drawing: OutlineDrawing;
  draw: (event: DrawingEvent) => void;
  /** Outlines a pasture that is not there yet; a place that is searched for starts it anew. */
  isNew?: boolean;
  /** Where the map opens when there is no outline to show; it may come in late. */
  position?: Position;
  /** Somebody still looks for that position. */
  looking?: boolean;
  /** While a finger is on the map, the page around it must not scroll. */
  onTouch: (touching: boolean) => void;
  ref?: Ref<ViewInstance>;
}

/** From where a fence can be told, and from where the way to it. */
const ZOOM = { near: 14, far: 10 };

const somewhere: Position = [defaultLocation.longitude, defaultLocation.latitude];

const MAP_HEIGHT = 635;
/** What header, buttons and the edge of the page take of the window; there a thumb can scroll away. */
const AROUND_THE_MAP = 220;

const fitted = ({ corners }: OutlineDrawing): MapCamera | undefined => {
  if (corners.length === 0) return undefined;
  const box = calculateBoundingBox(corners);
  return { box, padding: adjustPadding(box) };
};

/** A map on which a pasture is outlined, corner by corner. */
export function OutlineEditor({
  drawing,
  draw,
  isNew = false,
  position,
  looking = false,
  onTouch,
  ref,
}: Props) {
  const t = useTranslate();
  const { height } = useWindowDimensions();
  const center = position ?? somewhere;
  const [chosen, setChosen] = useState(() => fitted(drawing));
  // A late position moves the map only until somebody has touched it.
  const look = chosen ?? { center, zoom: isNew ? ZOOM.far : ZOOM.near };

  const goTo = ({ geometry: { coordinates } }: FoundPlace) => {
    if (isNew) draw({ type: 'clear' });
    const zoom = getDynamicZoomLevel(coordinates, coordinates);
    // A map that was led away goes back only to what is not the same wish as before.
    const duration = 'duration' in look && look.duration === 0 ? 1 : 0;
    setChosen({ center: coordinates, zoom, duration });
  };
  const watch = () => {
    if (isNew) getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_tutorial);
    links.openExternally(config.PASTURE_TUTORIAL_URL);
  };

  return (
    <View ref={ref} style={styles.editor}>
      <View style={styles.title}>
        <Text variant="caption" color={tone.title} style={styles.words}>
          {t('DRAW_PASTURE_AREA')}
        </Text>
        <Touchable role="link" onPress={watch} style={styles.link}>
          <Text variant="caption" color={tone.link}>
            {t('WATCH_TUTORIAL')}
          </Text>
        </Touchable>
      </View>
      <AddressSearch near={center} shortest={isNew ? 1 : 3} onChoose={goTo} />
      <View style={[styles.map, { height: Math.min(MAP_HEIGHT, height - AROUND_THE_MAP) }]}>
        <RanchMap
          label={t('DRAW_PASTURE_AREA')}
          camera={look}
          loading={looking && !chosen}
          onTap={(at) => draw({ type: 'tap', at })}
          onDoubleTap={() => draw({ type: 'doubleTap' })}
          onTouch={(touching) => {
            setChosen(look);
            onTouch(touching);
          }}
        >
          <Drawn {...drawing} />
        </RanchMap>
        <DrawingHint drawing={drawing} draw={draw} />
        <DrawingControls drawing={drawing} draw={draw} />
      </View>
    </View>
  );
}

const { circle } = layerStyles;

function Drawn({ corners, land, dots }: OutlineDrawing) {
  return (
    <>
      {land.length > 0 && <PastureOutlines rings={[closeRing(land)]} />}
      {corners.length > 1 && (
        <Shape
          id="lineSource"
          geometry={{ type: 'LineString', coordinates: closeRing(corners) }}
          line={outlineStyle}
        />
      )}
      {dots && corners.length > 0 && (
        <Shape
          id="circleSource"
          geometry={{ type: 'MultiPoint', coordinates: [...corners] }}
          dots={{
            color: circle.circleColor,
            radius: circle.circleRadius,
            edge: tone.page,
            edgeWidth: circle.circleStrokeWidth,
          }}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  editor: { gap: space.m },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, fontFamily: typography.item.fontFamily },
  link: { minHeight: size.touch, justifyContent: 'center' },
  map: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: tone.edge,
    borderRadius: radius.field,
  },
});
