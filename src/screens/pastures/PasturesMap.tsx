import { Fragment } from 'react';
import { PastureOutlines } from '@/components/maps/PastureOutlines';
import { RanchMap } from '@/components/maps/RanchMap';
import { useTranslate } from '@/localization/i18n';
import { Marker } from '@/platform/maps';
import type { Pasture } from '@/store/rows';
import {
  adjustPadding,
  calculateBoundingBoxWithMapView,
  calculateInfoCardOffset,
  parsePolygon,
} from '@/utils/pastureOutlines';
import { PastureMapLabel } from './PastureMapLabel';

interface Props {
  /** At least one that has an outline. */
  places: readonly Pasture[];
  animalsIn: (place: Pasture) => number;
  onOpen: (place: Pasture) => void;
}

/** Every outline on one map. */
export function PasturesMap({ places, animalsIn, onOpen }: Props) {
  const t = useTranslate();
  const box = calculateBoundingBoxWithMapView(places);
  const drawn = places
    .flatMap((place) => {
      const { polygon, centralLat, centralLon } = place;
      return polygon && centralLat && centralLon
        ? [{ place, ring: parsePolygon(polygon), plate: calculateInfoCardOffset(polygon) }]
        : [];
    })
    // The marker added last lies on top: the southern one, so that each name stays readable.
    .sort((one, other) => other.plate[1] - one.plate[1]);
  return (
    <RanchMap label={t('MAP_VIEW')} camera={{ box, padding: adjustPadding(box) }}>
      <PastureOutlines rings={drawn.map(({ ring }) => ring)} />
      {/* The key adds all markers again when their order changes. */}
      <Fragment key={drawn.map(({ place }) => place.id).join()}>
        {drawn.map(({ place, plate }) => (
          <Marker key={place.id} id={`markerView-${place.id}`} position={plate}>
            <PastureMapLabel
              place={place}
              animals={animalsIn(place)}
              onPress={() => onOpen(place)}
            />
          </Marker>
        ))}
      </Fragment>
    </RanchMap>
  );
}
