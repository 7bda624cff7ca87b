import type { LayerSpecification } from '@maplibre/maplibre-react-native';
import type { ShapeProps } from './mapTypes';

type Layer = Extract<LayerSpecification, { type: 'fill' | 'line' | 'circle' }>;

/**
 * Returns the layers of the map that draw one shape, such as its area and its outline. The lowest
 * layer comes first.
 */
export function toMapLayers({ id, fill, line, dots }: ShapeProps): Layer[] {
  const toLayerIds = (part: string) => ({ id: id.replace('Source', part), source: id });
  const layers: Layer[] = [];
  if (fill) layers.push({ ...toLayerIds('Fill'), type: 'fill', paint: { 'fill-color': fill } });
  if (line)
    layers.push({
      ...toLayerIds(fill ? 'Line' : 'Layer'),
      type: 'line',
      layout: { 'line-join': 'round', 'line-cap': 'round' },
      paint: { 'line-color': line.color, 'line-width': line.width },
    });
  if (dots)
    layers.push({
      ...toLayerIds('Layer'),
      type: 'circle',
      paint: {
        'circle-color': dots.color,
        'circle-radius': dots.radius,
        'circle-stroke-color': dots.edge,
        'circle-stroke-width': dots.edgeWidth,
      },
    });
  return layers;
}
