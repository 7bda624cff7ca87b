import { PermissionsAndroid } from 'react-native';

const { ACCESS_FINE_LOCATION, ACCESS_COARSE_LOCATION } = PermissionsAndroid.PERMISSIONS;

/**
 * Asks the user for permission to read the phone's position, unless the user has already given it.
 * An approximate position is enough for opening a map. The map library has a function for the same
 * purpose, but treats an approximate position as a refusal, and asks for the exact one each time.
 */
export async function requestLocationPermission(): Promise<boolean> {
  if (await PermissionsAndroid.check(ACCESS_COARSE_LOCATION)) return true;
  const answers = await PermissionsAndroid.requestMultiple([
    ACCESS_FINE_LOCATION,
    ACCESS_COARSE_LOCATION,
  ]);
  return answers[ACCESS_COARSE_LOCATION] === PermissionsAndroid.RESULTS.GRANTED;
}
