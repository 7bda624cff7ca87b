import type { StyleSpecification } from '@maplibre/maplibre-react-native';
import { config } from '../config';

/** The layer with the picture of the land. */
export const SATELLITE_LAYER = 'land';

const { MAPBOX_URL, MAPBOX_SECRET_TOKEN: token } = config;

/** Whether there are pictures of the land at all. */
export const hasSatelliteImages = token !== '';

/** Satellite pictures with roads and names over them. */
const pictures = `${MAPBOX_URL}/styles/v1/mapbox/satellite-streets-v12/tiles/512/{z}/{x}/{y}@2x?access_token=${token}`;

/** Paper, and the land above it: where no picture comes, outlines still stand out. */
export const baseMapStyle: StyleSpecification = {
  version: 8,
  sources: hasSatelliteImages
    ? { [SATELLITE_LAYER]: { type: 'raster', tiles: [pictures], tileSize: 512, maxzoom: 22 } }
    : {},
  layers: [
    { id: 'paper', type: 'background', paint: { 'background-color': '#EDF1E1' } },
    hasSatelliteImages
      ? { id: SATELLITE_LAYER, type: 'raster', source: SATELLITE_LAYER }
      : { id: SATELLITE_LAYER, type: 'background', paint: { 'background-opacity': 0 } },
  ],
};
