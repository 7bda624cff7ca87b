import { LocationManager } from '@maplibre/maplibre-react-native';

/** Asks if need be. */
export const requestLocationPermission = (): Promise<boolean> =>
  LocationManager.requestPermissions();
