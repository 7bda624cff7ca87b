import { colors } from './colors';

/** Position at which the map of a new pasture opens if the position of the device is unknown. */
export const defaultLocation = { longitude: -73.98513, latitude: 40.748817 } as const;

/** Colours and sizes for drawing a pasture on the map. */
export const layerStyles = {
  polygon: { fillColor: colors.mapFillColor },
  line: { lineColor: colors.mapLineColor, lineWidth: 2 },
  circle: {
    circleColor: colors.mapCircleColor,
    circleRadius: 4,
    circleStrokeWidth: 2,
    circleStrokeColor: colors.mapCircleStrokeColor,
  },
} as const;
