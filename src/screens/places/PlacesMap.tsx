import { useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { Outlines } from '@/components/maps/Outlines';
import { RanchMap } from '@/components/maps/RanchMap';
import { size } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { type Box, Marker } from '@/platform/maps';
import type { Pasture } from '@/store/rows';
import {
  adjustPadding,
  calculateBoundingBoxWithMapView,
  calculateInfoCardOffset,
  parsePolygon,
} from '@/utils/outlines';
import { NamePlate } from './NamePlate';
import { withRoom } from './plates';

interface Props {
  /** At least one that has an outline. */
  places: readonly Pasture[];
  animalsIn: (place: Pasture) => number;
  onOpen: (place: Pasture) => void;
}

/** Every outline on one map. */
export function PlacesMap({ places, animalsIn, onOpen }: Props) {
  const t = useTranslate();
  const width = Math.min(useWindowDimensions().width, size.column);
  const [view, setView] = useState<Box>();
  const box = calculateBoundingBoxWithMapView(places);
  const drawn = places
    .flatMap((place) => {
      const { polygon, centralLat, centralLon } = place;
      return polygon && centralLat && centralLon
        ? [{ place, ring: parsePolygon(polygon), plate: calculateInfoCardOffset(polygon) }]
        : [];
    })
    // Where plates overlap, the one further south lies on top, so that every name can be read.
    .sort((one, other) => other.plate[1] - one.plate[1]);
  return (
    <RanchMap label={t('MAP_VIEW')} look={{ box, padding: adjustPadding(box) }} onMove={setView}>
      <Outlines rings={drawn.map(({ ring }) => ring)} />
      {withRoom(drawn, view ?? box, width).map(({ place, plate }) => (
        <Marker key={place.id} id={`markerView-${place.id}`} at={plate}>
          <NamePlate place={place} animals={animalsIn(place)} onPress={() => onOpen(place)} />
        </Marker>
      ))}
    </RanchMap>
  );
}
