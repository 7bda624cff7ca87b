import { LocationManager } from '@maplibre/maplibre-react-native';

/**
 * Asks the user for permission to read the device's position, unless the user has already given it.
 */
export const requestLocationPermission = (): Promise<boolean> =>
  LocationManager.requestPermissions();
