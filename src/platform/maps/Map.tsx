import type { GeoJSONSource, Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
import { createContext, use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { baseMapStyle, SATELLITE_LAYER } from './baseMap';
import { toMapPadding } from './mapPadding';
import { toMapLayers } from './shapeLayers';
import type { BoundingBox, MapCamera, MapViewProps, MarkerProps, ShapeProps } from './types';
import { workerUrl } from './workerUrl';

interface Drawn {
  map: LibraryMap;
  library: typeof import('./mapLibrary');
}

/** Browsers take no slower taps for a double one. */
const DOUBLE_TAP_MS = 700;

const Here = createContext<Drawn | null>(null);

const useMap = () => {
  const drawn = use(Here);
  if (!drawn) throw new Error('Shapes and markers stand in a MapView.');
  return drawn;
};

const turn = (map: LibraryMap, look: MapCamera) => {
  if ('box' in look) map.fitBounds(look.box, { padding: toMapPadding(look.padding), duration: 0 });
  else map.easeTo({ ...look, duration: look.duration ?? 0 });
};

/** Without these the library would first fetch pictures of the whole world. */
const opening = (look: MapCamera) =>
  'box' in look
    ? { bounds: look.box, fitBoundsOptions: { padding: toMapPadding(look.padding) } }
    : look;

export function MapView({
  label,
  camera: look,
  onTap,
  onDoubleTap,
  onReady,
  onFail,
  onMove,
  onTouch,
  children,
}: MapViewProps) {
  const frame = useRef<ViewInstance>(null);
  const [drawn, setDrawn] = useState<Drawn | null>(null);
  const lastTap = useRef(0);
  const tapped = useEffectEvent((at: { lng: number; lat: number }) => {
    lastTap.current = Date.now();
    onTap?.([at.lng, at.lat]);
  });
  const zoomed = useEffectEvent((how: string | undefined) => {
    const byTaps = how === 'dblclick' || how === 'touchend';
    if (byTaps && Date.now() - lastTap.current < DOUBLE_TAP_MS) onDoubleTap?.();
  });
  const ready = useEffectEvent(() => onReady?.());
  const failed = useEffectEvent(() => onFail?.());
  const moved = useEffectEvent((box: BoundingBox) => onMove?.(box));
  const touched = useEffectEvent((touching: boolean) => onTouch?.(touching));
  const begin = useEffectEvent((library: Drawn['library']) => {
    const map = new library.LibraryMap({
      container: frame.current as unknown as HTMLElement,
      style: baseMapStyle,
      attributionControl: false,
      // A token may be good for this address alone, which the page keeps from everybody else.
      transformRequest: (url) => ({ url, referrerPolicy: 'origin' }),
      ...opening(look),
    });
    const canvas = map.getCanvas();
    canvas.setAttribute('aria-label', label);
    // What is on its way says so, to screen readers and to tests.
    map.on('dataloading', () => canvas.setAttribute('aria-busy', 'true'));
    map.on('idle', () => canvas.setAttribute('aria-busy', 'false'));
    // A picture that doesn't come is no fault, and the library would write its address, token and all, to the console.
    map.on('error', () => {});
    map.on('click', ({ lngLat, originalEvent }) => originalEvent.detail < 2 && tapped(lngLat));
    map.on('zoomstart', ({ originalEvent }) => zoomed(originalEvent?.type));
    canvas.addEventListener('keydown', ({ key }) => key === 'Enter' && tapped(map.getCenter()));
    for (const event of ['mousedown', 'touchstart'] as const) map.on(event, () => touched(true));
    for (const event of ['mouseup', 'touchend', 'touchcancel'] as const)
      map.on(event, () => touched(false));
    const see = () => moved(map.getBounds().toArray().flat() as BoundingBox);
    map.on('moveend', see);
    // The library's own "load" waits for every picture, on a dead line for ever.
    map.once('style.load', () => {
      see();
      setDrawn({ map, library });
      ready();
    });
    return map;
  });

  // The library weighs as much as half the application: it comes when the first map is opened.
  useEffect(() => {
    let map: LibraryMap | undefined;
    let gone = false;
    import('./mapLibrary')
      .then((library) => {
        if (!gone) map = begin(library);
      })
      .catch((error) => {
        console.warn('No map', error);
        if (!gone) failed();
      });
    return () => {
      gone = true;
      setDrawn(null);
      map?.remove();
    };
  }, []);

  const asked = JSON.stringify(look);
  useEffect(() => {
    if (drawn) turn(drawn.map, JSON.parse(asked));
  }, [drawn, asked]);

  return (
    <>
      <View ref={frame} style={styles.whole} />
      {drawn && <Here value={drawn}>{children}</Here>}
    </>
  );
}

/** The bundler's own: brings a module without running it, which takes a slow phone a while. */
declare function __prefetchImport(module: string): void;

/** Brings what a map needs, so that one can be drawn when there is no connection any more. */
export async function preloadMap() {
  __prefetchImport('./mapLibrary');
  await (await fetch(workerUrl)).blob();
}

export function Shape(shape: ShapeProps) {
  const { map } = useMap();
  const { id, geometry } = shape;
  const draw = useEffectEvent(() => {
    map.addSource(id, { type: 'geojson', data: geometry });
    const layers = toMapLayers(shape);
    for (const layer of layers)
      map.addLayer(layer, shape.belowSatelliteLayer ? SATELLITE_LAYER : undefined);
    return layers;
  });
  useEffect(() => {
    const layers = draw();
    return () => {
      // A map that has been removed has taken its shapes with it.
      if (!map.style) return;
      for (const layer of layers) map.removeLayer(layer.id);
      map.removeSource(id);
    };
  }, [map, id]);
  useEffect(() => {
    map.getSource<GeoJSONSource>(id)?.setData(geometry);
  }, [map, id, geometry]);
  return null;
}

export function Marker({ position: [longitude, latitude], children }: MarkerProps) {
  const { map, library } = useMap();
  const [element] = useState(() => document.createElement('div'));
  const marker = useRef<LibraryMarker>(null);
  useEffect(() => {
    marker.current ??= new library.LibraryMarker({ element });
    marker.current.setLngLat([longitude, latitude]).addTo(map);
  }, [map, library, element, longitude, latitude]);
  useEffect(() => () => void marker.current?.remove(), []);
  return createPortal(children, element);
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
