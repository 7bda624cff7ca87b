import { useState } from 'react';
import { useFields } from '@/components/fields/Fields';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import type { PastureForm } from '@/core/pastures/actions';
import { useTranslate } from '@/localization/i18n';
import type { Position } from '@/platform/maps';
import { usePastures, usePreference } from '@/store/hooks';
import type { Pasture } from '@/store/rows';
import { areaText } from '@/utils/areas';
import { changedFields } from '@/utils/mergeChanges';
import { calculatePolygonArea } from '@/utils/outlines';
import {
  type Drawing,
  type DrawingEvent,
  drawingReducer,
  hasCrossingLines,
} from './outlineDrawing';
import { PolygonEditor } from './PolygonEditor';
import {
  newPlace,
  type PlaceField,
  type PlaceValues,
  placeFields,
  placeValues,
} from './placeFields';

interface Options {
  /** The pasture that is changed; none for a new one. */
  place?: Pasture;
  /** Where the pasture is as long as it has no outline. */
  position?: Position;
  /** Somebody still looks for that position. */
  looking?: boolean;
  /** How many stand there. */
  animals?: number;
}

/** What the back end knows as no position. */
const NOWHERE: Position = [0, 0];

/** Everything there is to say about a pasture, its outline included. */
export function usePlaceForm({ place, position, looking, animals }: Options) {
  const t = useTranslate();
  const units = { area: usePreference('AreaUnit'), money: usePreference('CurrencyUnit') };
  const places = usePastures();
  const [onMap, setOnMap] = useState(false);
  const start = place ? placeValues(place) : newPlace;
  const form = useFields<PlaceValues>({
    start,
    keepsHidden: true,
  });

  const areaOf = (corners: Drawing['corners']) => {
    const outline = calculatePolygonArea(corners);
    return outline ? areaText(outline.polyArea, units.area) : '';
  };

  const outline: PlaceField = {
    name: 'POLYGON',
    label: 'DRAW_PASTURE_AREA',
    // The map itself says why.
    checks: [
      (_, { POLYGON }) => (hasCrossingLines(POLYGON as Drawing) ? 'LINES_CROSS' : undefined),
    ],
    draw({ value, onChange, ref }) {
      const drawing = value as Drawing;
      const draw = (event: DrawingEvent) => {
        const next = drawingReducer(drawing, event);
        onChange(next);
        // The area follows the outline when that is closed or deleted; what is typed later stays.
        if (next.land !== drawing.land) form.setValue('ACRES', areaOf(next.land));
        // The map ends the form: whoever draws sees all of it.
        if (event.type === 'begin' || event.type === 'edit') form.scrollRef.current?.scrollToEnd();
      };
      return (
        <PolygonEditor
          isNew={!place}
          {...{ ref, drawing, draw, position, looking }}
          onTouch={setOnMap}
        />
      );
    },
  };

  const count: PlaceField = {
    name: 'ANIMAL_COUNT',
    label: 'ANIMALS',
    draw: ({ label }) => <ReadOnlyField label={label} text={String(animals)} />,
  };

  /** What is sent: the outline as it is seen, also when nobody has closed it. */
  const request = ({ POLYGON: { step, corners, land }, ...values }: PlaceValues): PastureForm => {
    const [longitude, latitude] = position ?? NOWHERE;
    const unmapped = { centralLat: latitude, centralLon: longitude, polygon: [] };
    const { centralLat, centralLon, polygon } = calculatePolygonArea(corners) || unmapped;
    // Corners that nobody has closed yet count; their area does, too, unless one was typed.
    const follows =
      step === 'drawing' && (!values.ACRES || Number(values.ACRES) === Number(areaOf(land)));
    return {
      name: values.NAME,
      acres: follows ? areaOf(corners) : values.ACRES,
      cost: values.COST_PRICE || 0,
      paymentDate: sentDate(values.DATE_OF_PAYMENT),
      pastureFrequencyId: values.FREQUENCY,
      pastureOwnershipId: values.TYPES,
      centralLat,
      centralLon,
      polygon,
    };
  };

  return {
    form,
    fields: [...placeFields({ t, units, places, place }), ...(place ? [count] : []), outline],
    request,
    /** What was changed of it. */
    changes: (values: PlaceValues) => changedFields(request(start), request(values)),
    /** A finger moves the map, not the page. */
    onMap,
  };
}

const sentDate = (date: PlaceValues['DATE_OF_PAYMENT']) =>
  date instanceof Date ? date.toISOString() : date;
