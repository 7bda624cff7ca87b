import type { Geometry } from 'geojson';
import type { ReactNode } from 'react';

/** A position in degrees, longitude first as in GeoJSON. */
export type Position = [longitude: number, latitude: number];
export type BoundingBox = [west: number, south: number, east: number, north: number];

/** Free space around a bounding box on the map, in screen points. */
export interface Padding {
  paddingTop: number;
  paddingBottom: number;
  paddingLeft: number;
  paddingRight: number;
}

/**
 * The visible part of the map. The map moves there whenever this value changes. Meanwhile the user
 * can move the map.
 */
export type MapCamera =
  | { box: BoundingBox; padding?: Padding }
  /** Properties that are missing here stay unchanged on the map. */
  | { center?: Position; zoom?: number; duration?: number };

export interface MapViewProps {
  label: string;
  camera: MapCamera;
  onTap?: (at: Position) => void;
  /**
   * Called when the last tap turned out to be the first half of a double tap, which zooms in.
   * Browsers only.
   */
  onDoubleTap?: () => void;
  /** Called when the shapes are visible. Satellite images may still be loading. */
  onReady?: () => void;
  /** Called if the browser can't draw maps, or if the map library can't be loaded. */
  onFail?: () => void;
  /** Called with the visible area after every move. */
  onMove?: (box: BoundingBox) => void;
  /** Called with `true` when the user touches the map, and with `false` when the touch ends. */
  onTouch?: (touching: boolean) => void;
  children?: ReactNode;
}

/** A shape on the map. In browsers, it keeps the colours with which it was first drawn. */
export interface ShapeProps {
  /**
   * The ids of the map layers are derived from this id: "polygonSource" has "polygonFill" and
   * "polygonLine", "lineSource" has "lineLayer".
   */
  id: string;
  geometry: Geometry;
  fill?: string;
  line?: { color: string; width: number };
  dots?: { color: string; radius: number; edge: string; edgeWidth: number };
  /**
   * Draws the shape below the satellite images, so that it is visible only where an image is
   * missing.
   */
  belowSatelliteLayer?: boolean;
}

export interface MarkerProps {
  id: string;
  position: Position;
  children: ReactNode;
}
