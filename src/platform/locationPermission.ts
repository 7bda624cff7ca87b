import { LocationManager } from '@maplibre/maplibre-react-native';

/** Asks the user for permission to read the position, unless it is already granted. */
export const requestLocationPermission = (): Promise<boolean> =>
  LocationManager.requestPermissions();
