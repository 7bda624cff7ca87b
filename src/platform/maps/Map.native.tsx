import {
  Camera,
  GeoJSONSource,
  Layer,
  Map as LibraryMap,
  Marker as LibraryMarker,
} from '@maplibre/maplibre-react-native';
import { StyleSheet, View } from 'react-native';
import { baseMapStyle, SATELLITE_LAYER } from './baseMap';
import { toMapPadding } from './mapPadding';
import { toMapLayers } from './shapeLayers';
import type { MapCamera, MapViewProps, MarkerProps, ShapeProps } from './types';

const stop = (look: MapCamera) =>
  'box' in look
    ? { bounds: look.box, padding: toMapPadding(look.padding), duration: 0 }
    : { ...look, duration: look.duration ?? 0 };

export function MapView({
  label,
  camera: look,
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
        onPress={({ nativeEvent }) => onTap?.(nativeEvent.lngLat)}
        onRegionDidChange={({ nativeEvent }) => onMove?.(nativeEvent.bounds)}
        onDidFinishLoadingStyle={onReady}
        onDidFailLoadingMap={onFail}
      >
        <Camera {...stop(look)} />
        {children}
      </LibraryMap>
    </View>
  );
}

/** What a map needs is part of the application. */
export const preloadMap = async () => {};

export const Shape = (shape: ShapeProps) => (
  <GeoJSONSource id={shape.id} data={shape.geometry}>
    {toMapLayers(shape).map((layer) => (
      <Layer
        key={layer.id}
        {...layer}
        beforeId={shape.belowSatelliteLayer ? SATELLITE_LAYER : undefined}
      />
    ))}
  </GeoJSONSource>
);

export const Marker = ({ id, position: at, children }: MarkerProps) => (
  <LibraryMarker id={id} lngLat={at}>
    <View>{children}</View>
  </LibraryMarker>
);

const styles = StyleSheet.create({ whole: { flex: 1 } });
