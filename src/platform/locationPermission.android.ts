import { PermissionsAndroid } from 'react-native';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/**
 * Accepts an approximate position, too, because it is good enough to open a map. The map library's
 * own request would treat it as denied.
 */
export async function requestLocationPermission(): Promise<boolean> {
  const answers = await PermissionsAndroid.requestMultiple([
    PERMISSIONS.ACCESS_FINE_LOCATION,
    PERMISSIONS.ACCESS_COARSE_LOCATION,
  ]);
  return Object.values(answers).includes(RESULTS.GRANTED);
}
