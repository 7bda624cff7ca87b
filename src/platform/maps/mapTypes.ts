import type { Geometry } from 'geojson';
import type { ReactNode } from 'react';

/** A position on the map in degrees: first the longitude, then the latitude. */
export type Position = [longitude: number, latitude: number];
export type BoundingBox = [west: number, south: number, east: number, north: number];

/** Free space between an area on the map and the edges of the map, in screen points. */
export interface Padding {
  paddingTop: number;
  paddingBottom: number;
  paddingLeft: number;
  paddingRight: number;
}

/**
 * The part of the map to show. The map moves there whenever this value changes. Between changes,
 * the user can move the map freely.
 */
export type MapCamera =
  | { box: BoundingBox; padding?: Padding }
  /** If the position or the zoom level is missing, the map keeps its current one. */
  | { center?: Position; zoom?: number; duration?: number };

export interface MapViewProps {
  label: string;
  camera: MapCamera;
  onTap?: (at: Position) => void;
  /**
   * Called in browsers when the user taps the map twice quickly. Such a double tap zooms in, so the
   * effect of its first tap must be undone.
   */
  onDoubleTap?: () => void;
  /**
   * Called when the map shows its shapes, such as pastures. Satellite images may still be loading.
   */
  onReady?: () => void;
  /** Called if the browser can't draw maps, or if the map library can't be loaded. */
  onFail?: () => void;
  /** Called with the visible area of the map after every movement of the map. */
  onMove?: (box: BoundingBox) => void;
  /** Called with `true` when the user touches the map, and with `false` when the touch ends. */
  onTouch?: (touching: boolean) => void;
  children?: ReactNode;
}

/**
 * A shape on the map, such as the outline of a pasture. In browsers, its colours can't change after
 * it was drawn.
 */
export interface ShapeProps {
  /**
   * Id of the shape. The ids of its map layers are derived from it: the shape "polygonSource" has
   * the layers "polygonFill" and "polygonLine", and "lineSource" has "lineLayer".
   */
  id: string;
  geometry: Geometry;
  fill?: string;
  line?: { color: string; width: number };
  dots?: { color: string; radius: number; edge: string; edgeWidth: number };
  /**
   * Draws the shape below the satellite images, so that users see it only where an image is
   * missing.
   */
  belowSatelliteLayer?: boolean;
}

export interface MarkerProps {
  id: string;
  position: Position;
  /**
   * Called when the user taps the marker on a phone. In browsers, buttons in the marker receive the
   * tap; on phones they don't.
   */
  onPress?: () => void;
  /**
   * Where markers overlap, the one with the highest value covers the others. It must be the first
   * marker of the map, because Android phones give a tap to the first marker at this place.
   */
  zIndex: number;
  children: ReactNode;
}
