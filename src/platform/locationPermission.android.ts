import { PermissionsAndroid } from 'react-native';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/**
 * Asks the user for permission to read the phone's position. An approximate position is enough for
 * opening a map, but the map library would treat it as a refusal.
 */
export async function requestLocationPermission(): Promise<boolean> {
  const answers = await PermissionsAndroid.requestMultiple([
    PERMISSIONS.ACCESS_FINE_LOCATION,
    PERMISSIONS.ACCESS_COARSE_LOCATION,
  ]);
  return Object.values(answers).includes(RESULTS.GRANTED);
}
