import axios from 'axios';
import { config } from '@/platform/config';
import type { Position } from '@/platform/maps';

/** A town, a road or a field that the map service knows. */
export interface FoundPlace {
  id: string;
  place_name: string;
  geometry: { coordinates: Position };
}

const GET_MAPBOX_SEARCHED_RESULT = '/geocoding/v5/mapbox.places';

/** The places of that name, nearest first. Nothing when the search was given up meanwhile. */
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
    // Not the back end's client, whose headers are not the map service's business. The token may be
    // good for this page alone.
    const answer = await fetch(address, { signal, referrerPolicy: 'origin' });
    if (!answer.ok) throw new Error(`The map service answers ${answer.status}`);
    const { features = [] } = (await answer.json()) as { features?: FoundPlace[] };
    return features;
  } catch (error) {
    if (signal.aborted) return undefined;
    throw error;
  }
}
