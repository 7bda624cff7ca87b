import axios, { isCancel } from 'axios';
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
  const address = `${config.MAPBOX_URL}${GET_MAPBOX_SEARCHED_RESULT}/${encodeURIComponent(query)}.json`;
  const params = {
    access_token: config.MAPBOX_SECRET_TOKEN || undefined,
    proximity: proximity.join(','),
  };
  try {
    // Not the back end's client: what that sends along is not the map service's business.
    const { data } = await axios.get<{ features?: FoundPlace[] }>(address, { params, signal });
    return data.features ?? [];
  } catch (error) {
    if (isCancel(error)) return undefined;
    // The failure itself would show the address with its token.
    throw new Error(`No places found: ${error instanceof Error ? error.message : error}`);
  }
}
