import type { PastureOutline } from './pastureOutlines';

/** Returns the pastures that the map can show, because they have an outline. */
export const processPolygonData = <Pasture extends PastureOutline>(
  pastures: readonly Pasture[] = [],
) =>
  pastures.filter(
    ({ polygon, centralLat, centralLon }) =>
      polygon?.length && centralLat != null && centralLon != null,
  );
