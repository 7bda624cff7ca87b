interface MappedPasture {
  polygon?: string | null;
  centralLat?: number | null;
  centralLon?: number | null;
}

/** The pastures that can be shown on a map. */
export const processPolygonData = <Pasture extends MappedPasture>(
  pastures: readonly Pasture[] | null | undefined,
) =>
  pastures
    ?.filter(
      ({ polygon, centralLat, centralLon }) => polygon && centralLat != null && centralLon != null,
    )
    .map((pasture) => ({ ...pasture }));

/** A corner of a pasture as it is stored: latitude, then longitude. */
export interface PolygonPoint {
  item1: number;
  item2: number;
}

const middle = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2;

/** Longitude and latitude of the middle of a pasture's outline. */
export const calculateInfoCardOffset = (points: readonly PolygonPoint[]): [number, number] => [
  middle(points.map(({ item2 }) => item2)),
  middle(points.map(({ item1 }) => item1)),
];

/** How many of the animals stand in the pasture. */
export const renderAnimalCount = (
  animals: readonly { pastureId?: number | string | null }[] | null | undefined,
  pasture: { sv_id: number | string },
) =>
  animals?.filter(
    ({ pastureId }) => pastureId != null && String(pastureId) === String(pasture.sv_id),
  ).length ?? 0;
