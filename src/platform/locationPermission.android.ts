import { PermissionsAndroid } from 'react-native';

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

/** An approximate position is good enough to open a map; the map library would count it as refused. */
export async function requestLocationPermission(): Promise<boolean> {
  const answers = await PermissionsAndroid.requestMultiple([
    PERMISSIONS.ACCESS_FINE_LOCATION,
    PERMISSIONS.ACCESS_COARSE_LOCATION,
  ]);
  return Object.values(answers).includes(RESULTS.GRANTED);
}
