import { useState } from 'react';
import { useFields } from '@/components/fields/Fields';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import type { PastureForm } from '@/core/pastures/actions';
import { useTranslate } from '@/localization/i18n';
import type { Position } from '@/platform/maps';
import { usePastures, usePreference } from '@/store/hooks';
import type { Pasture } from '@/store/rows';
import { formatArea } from '@/utils/areas';
import { changedFields } from '@/utils/mergeChanges';
import { calculatePolygonArea } from '@/utils/pastureOutlines';
import { OutlineEditor } from './OutlineEditor';
import {
  type DrawingEvent,
  drawingReducer,
  hasCrossingLines,
  type OutlineDrawing,
} from './outlineDrawing';
import {
  newPastureValues,
  type PastureField,
  type PastureFormValues,
  pastureFields,
  pastureFormValues,
} from './pastureFields';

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
export function usePastureForm({ place, position, looking, animals }: Options) {
  const t = useTranslate();
  const units = { area: usePreference('AreaUnit'), money: usePreference('CurrencyUnit') };
  const places = usePastures();
  const [onMap, setOnMap] = useState(false);
  const start = place ? pastureFormValues(place) : newPastureValues;
  const form = useFields<PastureFormValues>({
    defaultValues: start,
    keepHiddenValues: true,
  });

  const areaOf = (corners: OutlineDrawing['corners']) => {
    const outline = calculatePolygonArea(corners);
    return outline ? formatArea(outline.polyArea, units.area) : '';
  };

  const outline: PastureField = {
    name: 'POLYGON',
    label: 'DRAW_PASTURE_AREA',
    // The map itself says why.
    checks: [
      (_, { POLYGON }) => (hasCrossingLines(POLYGON as OutlineDrawing) ? 'LINES_CROSS' : undefined),
    ],
    draw({ value, onChange, ref }) {
      const drawing = value as OutlineDrawing;
      const draw = (event: DrawingEvent) => {
        const next = drawingReducer(drawing, event);
        onChange(next);
        // The area follows the outline when that is closed or deleted; what is typed later stays.
        if (next.land !== drawing.land) form.setValue('ACRES', areaOf(next.land));
        // The map ends the form: whoever draws sees all of it.
        if (event.type === 'begin' || event.type === 'edit') form.scrollRef.current?.scrollToEnd();
      };
      return (
        <OutlineEditor
          isNew={!place}
          {...{ ref, drawing, draw, position, looking }}
          onTouch={setOnMap}
        />
      );
    },
  };

  const count: PastureField = {
    name: 'ANIMAL_COUNT',
    label: 'ANIMALS',
    draw: ({ label }) => <ReadOnlyField label={label} text={String(animals)} />,
  };

  /** What is sent: the outline as it is seen, also when nobody has closed it. */
  const request = ({
    POLYGON: { step, corners, land },
    ...values
  }: PastureFormValues): PastureForm => {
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
    fields: [...pastureFields({ t, units, places, place }), ...(place ? [count] : []), outline],
    request,
    /** What was changed of it. */
    changes: (values: PastureFormValues) => changedFields(request(start), request(values)),
    /** A finger moves the map, not the page. */
    onMap,
  };
}

const sentDate = (date: PastureFormValues['DATE_OF_PAYMENT']) =>
  date instanceof Date ? date.toISOString() : date;
