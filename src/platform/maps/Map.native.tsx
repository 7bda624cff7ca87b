import {
  Camera,
  GeoJSONSource,
  Layer,
  Map as LibraryMap,
  Marker as LibraryMarker,
} from '@maplibre/maplibre-react-native';
import { StyleSheet, View } from 'react-native';
import { baseMapStyle, SATELLITE_LAYER_ID } from './baseMap';
import type { MapCamera, MapViewProps, MarkerProps, ShapeProps } from './mapTypes';
import { toMapLayers } from './shapeLayers';
import { toMapLibraryPadding } from './toMapLibraryPadding';

const toCameraProps = (camera: MapCamera) =>
  'box' in camera
    ? { bounds: camera.box, padding: toMapLibraryPadding(camera.padding), duration: 0 }
    : { ...camera, duration: camera.duration ?? 0 };

export function MapView({
  label,
  camera,
  onTap,
  onReady,
  onFail,
  onMove,
  onTouch,
  children,
}: MapViewProps) {
  return (
    <View
      style={styles.whole}
      onTouchStart={() => onTouch?.(true)}
      onTouchEnd={() => onTouch?.(false)}
      onTouchCancel={() => onTouch?.(false)}
    >
      <LibraryMap
        accessibilityLabel={label}
        mapStyle={baseMapStyle}
        logo={false}
        attribution={false}
        // This is the default. But only if it is set explicitly, Android's map keeps the page from
        // scrolling while the user moves the map.
        dragPan
        onPress={({ nativeEvent }) => onTap?.(nativeEvent.lngLat)}
        onRegionDidChange={({ nativeEvent }) => onMove?.(nativeEvent.bounds)}
        onDidFinishLoadingStyle={onReady}
        onDidFailLoadingMap={onFail}
      >
        <Camera {...toCameraProps(camera)} />
        {children}
      </LibraryMap>
    </View>
  );
}

/** Does nothing on phones, because the map library is part of the installed app. */
export const preloadMap = async () => {};

export const Shape = (shape: ShapeProps) => (
  <GeoJSONSource id={shape.id} data={shape.geometry}>
    {toMapLayers(shape).map((layer) => (
      <Layer
        key={layer.id}
        {...layer}
        beforeId={shape.belowSatelliteLayer ? SATELLITE_LAYER_ID : undefined}
      />
    ))}
  </GeoJSONSource>
);

export const Marker = ({ id, position, onPress, zIndex, children }: MarkerProps) => (
  <LibraryMarker
    id={id}
    lngLat={position}
    onPress={onPress}
    // On iPhones, the map library leaves an invisible view in the corner of the map, as large as the
    // marker. It must let touches through to the map.
    pointerEvents="box-none"
    // Without `static`, React Native would sort Android's markers by their `zIndex`.
    style={{ zIndex, position: 'static' }}
  >
    <View>{children}</View>
  </LibraryMarker>
);

const styles = StyleSheet.create({ whole: { flex: 1 } });
