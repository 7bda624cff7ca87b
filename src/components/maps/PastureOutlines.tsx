import { layerStyles } from '@/constants/appConstants';
import { type Position, Shape } from '@/platform/maps';

const { polygon, line } = layerStyles;

export const outlineStyle = { color: line.lineColor, width: line.lineWidth };

/**
 * The land of pastures, each a ring that ends where it begins. All of them are one shape: a shape for
 * each would take a large ranch seconds to draw. `<Outlines rings={[parsePolygon(pasture.polygon)]} />`
 */
export const PastureOutlines = ({ rings }: { rings: Position[][] }) => (
  <Shape
    id="polygonSource"
    geometry={{ type: 'MultiPolygon', coordinates: rings.map((ring) => [ring]) }}
    fill={polygon.fillColor}
    line={outlineStyle}
  />
);
