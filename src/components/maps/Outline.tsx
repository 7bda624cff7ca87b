import { layerStyles } from '@/constants/app';
import { type Position, Shape } from '@/platform/maps';

const { polygon, line } = layerStyles;

export const outlineLine = { color: line.lineColor, width: line.lineWidth };

interface Props {
  id: string;
  /** Ends where it begins. */
  ring: Position[];
}

/** The land of a pasture. `<Outline id="polygonSource" ring={parsePolygon(pasture.polygon)} />` */
export const Outline = ({ id, ring }: Props) => (
  <Shape
    id={id}
    geometry={{ type: 'Polygon', coordinates: [ring] }}
    fill={polygon.fillColor}
    line={outlineLine}
  />
);
