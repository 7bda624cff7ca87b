import type { StyleSpecification } from '@maplibre/maplibre-react-native';
import { config } from '../config';

/** The layer with the picture of the land. */
export const LAND = 'land';

const { MAPBOX_URL, MAPBOX_SECRET_TOKEN: token } = config;

/** Whether there are pictures of the land at all. */
export const hasPictures = token !== '';

/** Satellite pictures with roads and names over them. */
const pictures = `${MAPBOX_URL}/styles/v1/mapbox/satellite-streets-v12/tiles/512/{z}/{x}/{y}@2x?access_token=${token}`;

/** Paper, and the land above it: where no picture comes, outlines still stand out. */
export const ground: StyleSpecification = {
  version: 8,
  sources: hasPictures
    ? { [LAND]: { type: 'raster', tiles: [pictures], tileSize: 512, maxzoom: 22 } }
    : {},
  layers: [
    { id: 'paper', type: 'background', paint: { 'background-color': '#EDF1E1' } },
    hasPictures
      ? { id: LAND, type: 'raster', source: LAND }
      : { id: LAND, type: 'background', paint: { 'background-opacity': 0 } },
  ],
};
