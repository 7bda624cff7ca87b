import { type Ref, useState } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewInstance } from 'react-native';
import {
  layerStyles,
  PastureOutlines,
  pastureOutlineStyle,
} from '@/components/maps/PastureOutlines';
import { SatelliteMap } from '@/components/maps/SatelliteMap';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors, typography } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { useTranslate } from '@/localization/i18n';
import { config } from '@/platform/config';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { links } from '@/platform/incomingAndOutgoingLinks';
import { type MapCamera, type Position, Shape } from '@/platform/maps';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import type { FoundPlace } from '@/services/searchPlacesByName';
import { adjustPadding, getDynamicZoomLevel } from '@/utils/mapZoomAndPadding';
import { calculateBoundingBox, closeOutline } from '@/utils/pastureGeometry';
import { AddressSearch } from './AddressSearch';
import { DrawingControls } from './DrawingControls';
import { DrawingHint } from './DrawingHint';
import type { DrawingEvent, OutlineDrawing } from './outlineDrawing';

/** Position at which the map of a new pasture opens if the position of the device is unknown. */
const defaultLocation = { longitude: -73.98513, latitude: 40.748817 } as const;

interface Props {
  drawing: OutlineDrawing;
  draw: (event: DrawingEvent) => void;
  /**
   * True if the pasture is new. Choosing a place in the search then deletes the outline that was
   * drawn so far.
   */
  isNew?: boolean;
  /**
   * Position in the middle of the map if the pasture has no outline. It may be undefined at first,
   * until the phone has determined its position.
   */
  position?: Position;
  /** True while the phone determines its own position. */
  looking?: boolean;
  /**
   * Called with `true` when the user starts touching the map, and with `false` when the touch ends.
   * The page must not scroll during the touch.
   */
  onTouch: (touching: boolean) => void;
  /**
   * Called when the user types the name of a place. The page must scroll to the editor, because the
   * phone's keyboard would cover the places that are found.
   */
  onSearch: () => void;
  ref?: Ref<ViewInstance>;
}

/**
 * Initial zoom levels of the map: `near` for an existing pasture, `far` for the surroundings of a
 * new one.
 */
const ZOOM = { near: 14, far: 10 };

const defaultPosition: Position = [defaultLocation.longitude, defaultLocation.latitude];

const MAP_HEIGHT = 635;
/**
 * Part of the window's height that the map leaves free, in points. It fits the header, the buttons
 * and a margin, so that users can still scroll the page. On a phone that is held sideways, users can
 * scroll at the sides of the map, so no margin is needed.
 */
const HEIGHT_BESIDE_MAP = { upright: 220, sideways: 180 };

const cameraForOutline = ({ corners }: OutlineDrawing): MapCamera | undefined => {
  if (corners.length === 0) return undefined;
  const box = calculateBoundingBox(corners);
  return { box, padding: adjustPadding(box) };
};

/** Map on which users draw a pasture's outline by tapping its corners. */
export function OutlineEditor({
  drawing,
  draw,
  isNew = false,
  position,
  looking = false,
  onTouch,
  onSearch,
  ref,
}: Props) {
  const t = useTranslate();
  const { height } = useWindowDimensions();
  const sideways = useIsPhoneHeldSideways();
  const freeHeight = HEIGHT_BESIDE_MAP[sideways ? 'sideways' : 'upright'];
  const center = position ?? defaultPosition;
  const [chosenCamera, setChosenCamera] = useState(() => cameraForOutline(drawing));
  // If the phone finds its position only after the map was opened, the map moves there, unless the
  // user has already chosen another place, touched the map or drawn a corner with the keyboard.
  const camera = chosenCamera ?? { center, zoom: isNew ? ZOOM.far : ZOOM.near };

  const goTo = ({ geometry: { coordinates } }: FoundPlace) => {
    if (isNew) draw({ type: 'clear' });
    const zoom = getDynamicZoomLevel(coordinates, coordinates);
    // The map ignores a request to move that equals the previous request. Therefore, the duration
    // of the movement changes each time, so that the map also moves if the user chooses the same
    // place twice.
    const duration = 'duration' in camera && camera.duration === 0 ? 1 : 0;
    setChosenCamera({ center: coordinates, zoom, duration });
  };
  const openTutorial = () => {
    if (isNew) getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_tutorial);
    links.openExternally(config.PASTURE_TUTORIAL_URL);
  };

  return (
    <View ref={ref} style={styles.editor}>
      <View style={styles.title}>
        <Text variant="caption" color={themeColors.title} style={styles.words}>
          {t('DRAW_PASTURE_AREA')}
        </Text>
        <Touchable role="link" onPress={openTutorial} style={styles.link}>
          <Text variant="caption" color={themeColors.link}>
            {t('WATCH_TUTORIAL')}
          </Text>
        </Touchable>
      </View>
      <AddressSearch near={center} minLength={isNew ? 1 : 3} onSearch={onSearch} onChoose={goTo}>
        <View
          style={[
            styles.frame,
            sideways && styles.sideways,
            { height: Math.min(MAP_HEIGHT, height - freeHeight) },
          ]}
        >
          <View style={styles.map}>
            <SatelliteMap
              label={t('DRAW_PASTURE_AREA')}
              camera={camera}
              loading={looking && !chosenCamera}
              onTap={(at) => {
                setChosenCamera(camera);
                draw({ type: 'tap', at });
              }}
              onDoubleTap={() => draw({ type: 'doubleTap' })}
              onTouch={(touching) => {
                setChosenCamera(camera);
                onTouch(touching);
              }}
            >
              <OutlineShapes {...drawing} />
            </SatelliteMap>
            <DrawingHint drawing={drawing} draw={draw} />
          </View>
          <DrawingControls drawing={drawing} draw={draw} />
        </View>
      </AddressSearch>
    </View>
  );
}

const { circle } = layerStyles;

function OutlineShapes({ corners, closedCorners, showsCorners }: OutlineDrawing) {
  return (
    <>
      {closedCorners.length > 0 && <PastureOutlines rings={[closeOutline(closedCorners)]} />}
      {corners.length > 1 && (
        <Shape
          id="lineSource"
          geometry={{ type: 'LineString', coordinates: closeOutline(corners) }}
          line={pastureOutlineStyle}
        />
      )}
      {showsCorners && corners.length > 0 && (
        <Shape
          id="circleSource"
          geometry={{ type: 'MultiPoint', coordinates: [...corners] }}
          dots={{
            color: circle.circleColor,
            radius: circle.circleRadius,
            edge: themeColors.page,
            edgeWidth: circle.circleStrokeWidth,
          }}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  editor: { gap: spacing.m },
  title: { flexDirection: 'row', alignItems: 'center', gap: spacing.m },
  words: { flex: 1, fontFamily: typography.item.fontFamily },
  link: { minHeight: size.touch, justifyContent: 'center' },
  map: { flex: 1 },
  // The buttons are beside the map instead of below it.
  sideways: { flexDirection: 'row' },
  frame: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.field,
  },
});
