export { hasPictures } from './ground';
export { fetchMap, MapView, Marker, Shape } from './Map';
export type * from './types';
