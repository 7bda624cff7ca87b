import type { Geometry } from 'geojson';
import type { ReactNode } from 'react';

/** Degrees; longitude first, as in GeoJSON. */
export type Position = [longitude: number, latitude: number];
export type BoundingBox = [west: number, south: number, east: number, north: number];

/** Points of the screen that stay free around a box. */
export interface Padding {
  paddingTop: number;
  paddingBottom: number;
  paddingLeft: number;
  paddingRight: number;
}

/** What the map shows. It goes there whenever this changes; in between the user leads. */
export type MapCamera =
  | { box: BoundingBox; padding?: Padding }
  /** What is left out stays as it is. */
  | { center?: Position; zoom?: number; duration?: number };

export interface MapViewProps {
  label: string;
  camera: MapCamera;
  onTap?: (at: Position) => void;
  /** The last tap was the first of two that bring the land closer. Phones don't report it at all. */
  onDoubleTap?: () => void;
  /** The shapes can be seen; a picture of the land may still be on its way. */
  onReady?: () => void;
  /** No map here: a browser that can't draw one, or no connection when the first was opened. */
  onFail?: () => void;
  /** What is in sight, after every move. */
  onMove?: (box: BoundingBox) => void;
  /** A finger has come down on the map, or has left it. */
  onTouch?: (touching: boolean) => void;
  children?: ReactNode;
}

/** Keeps the colours that it was first drawn with. */
export interface ShapeProps {
  /** Names its layers, too: "polygonSource" has "polygonFill" and "polygonLine", "lineSource" has "lineLayer". */
  id: string;
  geometry: Geometry;
  fill?: string;
  line?: { color: string; width: number };
  dots?: { color: string; radius: number; edge: string; edgeWidth: number };
  /** Lies under the picture of the land, and shows where none has come. */
  belowSatelliteLayer?: boolean;
}

export interface MarkerProps {
  id: string;
  position: Position;
  children: ReactNode;
}
