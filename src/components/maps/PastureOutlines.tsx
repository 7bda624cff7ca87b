import { colors } from '@/constants/colors';
import { type Position, Shape } from '@/platform/maps';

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

const { polygon, line } = layerStyles;

export const pastureOutlineStyle = { color: line.lineColor, width: line.lineWidth };

/**
 * The areas of pastures on a map. Each ring is a list of positions that ends where it begins. All rings
 * share one shape, because the map of a large ranch would take seconds to draw separate shapes.
 * `<PastureOutlines rings={[parsePolygon(pasture.polygon)]} />`
 */
export const PastureOutlines = ({ rings }: { rings: Position[][] }) => (
  <Shape
    id="polygonSource"
    geometry={{ type: 'MultiPolygon', coordinates: rings.map((ring) => [ring]) }}
    fill={polygon.fillColor}
    line={pastureOutlineStyle}
  />
);
