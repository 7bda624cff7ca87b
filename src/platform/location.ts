import type { Position } from './maps';

export interface Location {
  /**
   * Returns the position of the device, and asks the user for permission if necessary. Returns
   * `undefined` if the user refuses, and rejects if the position can't be found.
   */
  find(): Promise<Position | undefined>;
}

export const location: Location = {
  find: () =>
    new Promise((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => resolve([coords.longitude, coords.latitude]),
        (error) => (error.code === error.PERMISSION_DENIED ? resolve(undefined) : reject(error)),
        { enableHighAccuracy: true, timeout: 60_000 },
      ),
    ),
};
