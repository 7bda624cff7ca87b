import { Fragment } from 'react';
import { PastureOutlines } from '@/components/maps/PastureOutlines';
import { SatelliteMap } from '@/components/maps/SatelliteMap';
import { useTranslate } from '@/localization/i18n';
import { Marker } from '@/platform/maps';
import type { Pasture } from '@/store/recordTypes';
import { adjustPadding } from '@/utils/mapZoomAndPadding';
import {
  calculateBoundingBoxWithMapView,
  calculateInfoCardOffset,
  parsePolygon,
} from '@/utils/pastureGeometry';
import { PastureMapLabel } from './PastureMapLabel';

interface Props {
  /** The pastures on the map. At least one of them must have an outline. */
  pastures: readonly Pasture[];
  animalsIn: (pasture: Pasture) => number;
  onOpen: (pasture: Pasture) => void;
}

/** Map with the outlines and labels of pastures. */
export function PasturesMap({ pastures, animalsIn, onOpen }: Props) {
  const t = useTranslate();
  const box = calculateBoundingBoxWithMapView(pastures);
  const pasturesOnMap = pastures
    .flatMap((pasture) => {
      const { polygon, centralLat, centralLon } = pasture;
      return polygon && centralLat && centralLon
        ? [
            {
              pasture,
              ring: parsePolygon(polygon),
              labelPosition: calculateInfoCardOffset(polygon),
            },
          ]
        : [];
    })
    // Sorts the pastures from south to north. Where their labels overlap on the map, the southern one
    // covers the northern one, because the name at the top of each label must stay visible.
    .sort((first, second) => first.labelPosition[1] - second.labelPosition[1]);
  return (
    <SatelliteMap label={t('MAP_VIEW')} camera={{ box, padding: adjustPadding(box) }}>
      <PastureOutlines rings={pasturesOnMap.map(({ ring }) => ring)} />
      {/* Phones keep markers in the order in which they were added. The key recreates them when their
          order changes. */}
      <Fragment key={pasturesOnMap.map(({ pasture }) => pasture.id).join()}>
        {pasturesOnMap.map(({ pasture, labelPosition }, index) => (
          <Marker
            key={pasture.id}
            id={`markerView-${pasture.id}`}
            position={labelPosition}
            onPress={() => onOpen(pasture)}
            zIndex={pasturesOnMap.length - index}
          >
            <PastureMapLabel
              pasture={pasture}
              animals={animalsIn(pasture)}
              onPress={() => onOpen(pasture)}
            />
          </Marker>
        ))}
      </Fragment>
    </SatelliteMap>
  );
}
