import type { StyleSpecification } from '@maplibre/maplibre-react-native';
import { config } from '../config';

/** Id of the map layer with the satellite images. */
export const SATELLITE_LAYER_ID = 'land';

const { MAPBOX_URL, MAPBOX_SECRET_TOKEN: token } = config;

/**
 * True if the settings of the app contain an access token for the service that provides satellite
 * images.
 */
export const hasSatelliteImages = token !== '';

/** Address of the service that provides satellite images with roads and place names. */
const tileAddress = `${MAPBOX_URL}/styles/v1/mapbox/satellite-streets-v12/tiles/512/{z}/{x}/{y}@2x?access_token=${token}`;

/**
 * Definition of the map's background: satellite images on a plain colour. Where a satellite image
 * is missing, the plain colour and the outlines of pastures stay visible.
 */
export const baseMapStyle: StyleSpecification = {
  version: 8,
  sources: hasSatelliteImages
    ? { [SATELLITE_LAYER_ID]: { type: 'raster', tiles: [tileAddress], tileSize: 512, maxzoom: 22 } }
    : {},
  layers: [
    { id: 'paper', type: 'background', paint: { 'background-color': '#EDF1E1' } },
    hasSatelliteImages
      ? { id: SATELLITE_LAYER_ID, type: 'raster', source: SATELLITE_LAYER_ID }
      : { id: SATELLITE_LAYER_ID, type: 'background', paint: { 'background-opacity': 0 } },
  ],
};
