import type { StyleSpecification } from '@maplibre/maplibre-react-native';
import { config } from '../config';

/** Id of the map layer with the satellite images. */
export const SATELLITE_LAYER = 'land';

const { MAPBOX_URL, MAPBOX_SECRET_TOKEN: token } = config;

/** True if the settings contain a token for satellite images. */
export const hasSatelliteImages = token !== '';

/** Address of the satellite images with roads and place names. */
const tileAddress = `${MAPBOX_URL}/styles/v1/mapbox/satellite-streets-v12/tiles/512/{z}/{x}/{y}@2x?access_token=${token}`;

/**
 * Map style with the satellite images above a plain background. Outlines stay visible where an
 * image is missing.
 */
export const baseMapStyle: StyleSpecification = {
  version: 8,
  sources: hasSatelliteImages
    ? { [SATELLITE_LAYER]: { type: 'raster', tiles: [tileAddress], tileSize: 512, maxzoom: 22 } }
    : {},
  layers: [
    { id: 'paper', type: 'background', paint: { 'background-color': '#EDF1E1' } },
    hasSatelliteImages
      ? { id: SATELLITE_LAYER, type: 'raster', source: SATELLITE_LAYER }
      : { id: SATELLITE_LAYER, type: 'background', paint: { 'background-opacity': 0 } },
  ],
};
