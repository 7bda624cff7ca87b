import axios from 'axios';
import { config } from '@/platform/config';
import type { Position } from '@/platform/maps';

/** A place that the map service has found, such as a town or a road. */
export interface FoundPlace {
  id: string;
  place_name: string;
  geometry: { coordinates: Position };
}

const GET_MAPBOX_SEARCHED_RESULT = '/geocoding/v5/mapbox.places';

/** Searches places by name, nearest first. Returns `undefined` if the search was aborted. */
export async function getSearchedResult(
  query: string,
  proximity: Position,
  signal: AbortSignal,
): Promise<FoundPlace[] | undefined> {
  const address = axios.getUri({
    url: `${config.MAPBOX_URL}${GET_MAPBOX_SEARCHED_RESULT}/${encodeURIComponent(query)}.json`,
    params: {
      access_token: config.MAPBOX_SECRET_TOKEN || undefined,
      proximity: proximity.join(','),
    },
  });
  try {
    // Uses `fetch`, because the headers of `sharedHttpClient` are only for the server. The map
    // service may accept the token only from this website's address, so that is sent, too.
    const response = await fetch(address, { signal, referrerPolicy: 'origin' });
    if (!response.ok) throw new Error(`The map service answers ${response.status}`);
    const { features = [] } = (await response.json()) as { features?: FoundPlace[] };
    return features;
  } catch (error) {
    if (signal.aborted) return undefined;
    throw error;
  }
}
