import type { Box, Position } from '@/platform/maps';
import { nextTo } from '@/utils/outlines';

interface Plated {
  /** Where the name plate stands. */
  plate: Position;
}

interface Size {
  width: number;
  height: number;
}

/** What a plate takes at most, in points, with a little air around it. */
const PLATE = {
  whole: { width: 118, height: 86 },
  /** With the name alone. */
  short: { width: 70, height: 50 },
} satisfies Record<string, Size>;

/**
 * The plates that are drawn, so that none covers another: whole ones where all in sight have room,
 * else the names alone. Where even those are too many, the others come as one draws near. `width` is
 * that of the map in points, `scale` that of its letters.
 */
export function platesOn<Place extends Plated>(
  all: readonly Place[],
  [west, south, east, north]: Box,
  width: number,
  scale = 1,
): { shown: readonly Place[]; short: boolean } {
  const places = all.map((place) => ({ ...place, plate: nextTo((west + east) / 2, place.plate) }));
  const degrees = ((east - west) / width) * scale;
  const narrowing = Math.cos((((south + north) / 2) * Math.PI) / 180);
  const apart = (from: readonly Place[], size: Size) => {
    const kept: Place[] = [];
    for (const place of from) {
      const [x, y] = place.plate;
      const covers = ({ plate }: Plated) =>
        Math.abs(plate[0] - x) < size.width * degrees &&
        Math.abs(plate[1] - y) < size.height * degrees * narrowing;
      if (!kept.some(covers)) kept.push(place);
    }
    return kept;
  };
  // What is just out of sight is there when a thumb pulls it in.
  const isNear = ({ plate: [x, y] }: Place) =>
    x > 2 * west - east && x < 2 * east - west && y > 2 * south - north && y < 2 * north - south;
  const near = places.filter(isNear);
  return apart(near, PLATE.whole).length === near.length
    ? { shown: near, short: false }
    : { shown: apart(places, PLATE.short).filter(isNear), short: true };
}
