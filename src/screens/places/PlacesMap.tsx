import { useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useTextScale } from '@/components/largeText';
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
import { platesOn } from './plates';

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
  const drawn = places.flatMap((place) => {
    const { polygon, centralLat, centralLon } = place;
    return polygon && centralLat && centralLon
      ? [{ place, ring: parsePolygon(polygon), plate: calculateInfoCardOffset(polygon) }]
      : [];
  });
  const { shown, short } = platesOn(drawn, view ?? box, width, Math.max(1, useTextScale()));
  return (
    <RanchMap label={t('MAP_VIEW')} look={{ box, padding: adjustPadding(box) }} onMove={setView}>
      <Outlines rings={drawn.map(({ ring }) => ring)} />
      {shown.map(({ place, plate }) => (
        <Marker key={place.id} id={`markerView-${place.id}`} at={plate}>
          <NamePlate
            place={place}
            animals={animalsIn(place)}
            short={short}
            onPress={() => onOpen(place)}
          />
        </Marker>
      ))}
    </RanchMap>
  );
}
