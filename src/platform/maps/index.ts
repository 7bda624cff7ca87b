export { hasPictures } from './ground';
export { MapView, Marker, Shape } from './Map';
export type * from './types';
