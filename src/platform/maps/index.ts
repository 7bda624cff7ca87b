export { hasSatelliteImages } from './baseMap';
export { MapView, Marker, preloadMap, Shape } from './Map';
export type * from './mapTypes';
