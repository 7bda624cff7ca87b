import type { Box, Position } from '@/platform/maps';

interface Plated {
  /** Where the name plate stands. */
  plate: Position;
}

/** More than these would hide the land that they name. */
const MOST = 40;
/** A plate in points. */
const PLATE = { width: 120, height: 72 };

/**
 * The places whose plates are drawn: all of them, or on a large ranch the first ones that leave each
 * other room. The others come as one draws near. `width` is that of the map in points.
 */
export function withRoom<Place extends Plated>(
  places: readonly Place[],
  [west, south, east, north]: Box,
  width: number,
): readonly Place[] {
  if (places.length <= MOST) return places;
  const degrees = (east - west) / width;
  const wide = PLATE.width * degrees;
  const tall = PLATE.height * degrees * Math.cos((((south + north) / 2) * Math.PI) / 180);
  const kept: Place[] = [];
  for (const place of places) {
    const [x, y] = place.plate;
    const covers = ({ plate }: Plated) =>
      Math.abs(plate[0] - x) < wide && Math.abs(plate[1] - y) < tall;
    if (!kept.some(covers)) kept.push(place);
  }
  // What is just out of sight is there when a thumb pulls it in.
  return kept.filter(
    ({ plate: [x, y] }) =>
      x > 2 * west - east && x < 2 * east - west && y > 2 * south - north && y < 2 * north - south,
  );
}
