import { useEffect, useEffectEvent } from 'react';
import { View } from 'react-native';
import type { MapViewProps, MarkerProps, ShapeProps } from '../../src/platform/maps/mapTypes';

/**
 * Simulates a map, which calls `onReady` when it appears. Tests tap the map by `fireEvent(map,
 * 'tap', [longitude, latitude])`.
 */
export function MapView({ label, camera: look, onTap, onReady, children }: MapViewProps) {
  const ready = useEffectEvent(() => onReady?.());
  useEffect(() => ready(), []);
  return (
    <View aria-label={label} {...{ look, onTap }}>
      {children}
    </View>
  );
}

export const Shape = (shape: ShapeProps) => <View testID={shape.id} {...shape} />;
export const Marker = ({ children }: MarkerProps) => children;

export const preloadMap = async () => {};
export const hasSatelliteImages = false;
