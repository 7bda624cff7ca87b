import { useState } from 'react';
import { useFormFields } from '@/components/fields/FormFields';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import type { PastureToSave } from '@/core/pastures/pastureList';
import { useTranslate } from '@/localization/i18n';
import { closeKeyboard } from '@/platform/keyboard';
import type { Position } from '@/platform/maps';
import { usePastures, usePreference } from '@/store/ranchDataHooks';
import type { Pasture } from '@/store/recordTypes';
import { getFieldsToSave } from '@/utils/mergeConcurrentChanges';
import { calculatePolygonArea, formatAcresInUnit } from '@/utils/pastureGeometry';
import { OutlineEditor } from './OutlineEditor';
import {
  type DrawingEvent,
  drawingReducer,
  hasCrossingLines,
  type OutlineDrawing,
} from './outlineDrawing';
import {
  createPastureFields,
  getPastureFormValues,
  newPastureValues,
  type PastureField,
  type PastureFormValues,
} from './pastureFields';

interface Options {
  /** The pasture that the form edits; undefined if the form adds one. */
  pasture?: Pasture;
  /** Position that is saved for the pasture if it has no outline. */
  position?: Position;
  /** True while the phone determines its own position. */
  looking?: boolean;
  /** Number of animals in the pasture. */
  animals?: number;
}

/** Coordinates that are saved for a pasture whose position is unknown. */
const NO_POSITION: Position = [0, 0];

/** Returns the form for a pasture's details and its outline. */
export function usePastureForm({ pasture, position, looking, animals }: Options) {
  const t = useTranslate();
  const units = { area: usePreference('AreaUnit'), money: usePreference('CurrencyUnit') };
  const pastures = usePastures();
  const [touchingMap, setTouchingMap] = useState(false);
  const start = pasture ? getPastureFormValues(pasture) : newPastureValues;
  const form = useFormFields<PastureFormValues>({
    defaultValues: start,
  });

  const areaOf = (corners: OutlineDrawing['corners']) => {
    const outline = calculatePolygonArea(corners);
    return outline ? formatAcresInUnit(outline.polyArea, units.area) : '';
  };

  const outline: PastureField = {
    name: 'POLYGON',
    label: 'DRAW_PASTURE_AREA',
    // If lines of the outline cross, the pasture can't be saved. The error message is shown on the
    // map.
    checks: [
      (_, { POLYGON }) => (hasCrossingLines(POLYGON as OutlineDrawing) ? 'LINES_CROSS' : undefined),
    ],
    draw({ value, onChange, ref }) {
      const drawing = value as OutlineDrawing;
      const draw = (event: DrawingEvent) => {
        const next = drawingReducer(drawing, event);
        onChange(next);
        // Recalculates the pasture's area when the user finishes or deletes the outline.
        // Afterwards, the user can still type another area.
        if (next.closedCorners !== drawing.closedCorners)
          form.setValue('ACRES', areaOf(next.closedCorners));
        // Scrolls to the end of the form, so that the whole map is visible while the user draws the
        // outline. The phone's keyboard would cover the map.
        if (event.type === 'begin' || event.type === 'edit')
          closeKeyboard().then(() => form.scrollRef.current?.scrollToEnd());
      };
      return (
        <OutlineEditor
          isNew={!pasture}
          {...{ ref, drawing, draw, position, looking }}
          onTouch={setTouchingMap}
          onSearch={() => form.scrollTo('POLYGON', 0)}
        />
      );
    },
  };

  const count: PastureField = {
    name: 'ANIMAL_COUNT',
    label: 'ANIMALS',
    draw: ({ label }) => <ReadOnlyField label={label} text={String(animals)} />,
  };

  /**
   * Returns the data that the app sends to the server to save the pasture. They include an outline
   * that the user has not finished yet.
   */
  const request = ({
    POLYGON: { step, corners, closedCorners },
    ...values
  }: PastureFormValues): PastureToSave => {
    const [longitude, latitude] = position ?? NO_POSITION;
    const unmapped = { centralLat: latitude, centralLon: longitude, polygon: [] };
    const { centralLat, centralLon, polygon } = calculatePolygonArea(corners) || unmapped;
    // If the user has not finished the outline yet, the area is recalculated before saving, unless
    // the user has typed an area.
    const recalculatesArea =
      step === 'drawing' &&
      (!values.ACRES || Number(values.ACRES) === Number(areaOf(closedCorners)));
    return {
      name: values.NAME,
      acres: recalculatesArea ? areaOf(corners) : values.ACRES,
      cost: values.COST_PRICE || 0,
      paymentDate: toRequestDate(values.DATE_OF_PAYMENT),
      pastureFrequencyId: values.FREQUENCY,
      pastureOwnershipId: values.TYPES,
      centralLat,
      centralLon,
      polygon,
    };
  };

  return {
    form,
    fields: [
      ...createPastureFields({ t, units, pastures, pasture, wasSent: form.wasSent }),
      ...(pasture ? [count] : []),
      outline,
    ],
    request,
    /** Returns the data that the app sends to the server to save changes of the pasture. */
    changes: (values: PastureFormValues) =>
      getFieldsToSave(form.savedFields, request(start), request(values)),
    /** True while the user touches the map, so that the page doesn't scroll at the same time. */
    touchingMap,
  };
}

const toRequestDate = (date: PastureFormValues['DATE_OF_PAYMENT']) =>
  date instanceof Date ? date.toISOString() : date;
