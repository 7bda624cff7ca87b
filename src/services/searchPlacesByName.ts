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

/**
 * Searches towns, roads and other places by name. The nearest place comes first. Returns
 * `undefined` if the search was cancelled.
 */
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
    // Uses `fetch` instead of the app's HTTP client, which sends the user's access token. The map
    // service may accept requests only from this website, so the browser must send the address of
    // the website.
    const response = await fetch(address, { signal, referrerPolicy: 'origin' });
    if (!response.ok) throw new Error(`The map service answers ${response.status}`);
    const { features = [] } = (await response.json()) as { features?: FoundPlace[] };
    return features;
  } catch (error) {
    if (signal.aborted) return undefined;
    throw error;
  }
}
