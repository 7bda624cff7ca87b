import { LocationManager } from '@maplibre/maplibre-react-native';

/** Asks if need be. */
export const positionAllowed = (): Promise<boolean> => LocationManager.requestPermissions();
