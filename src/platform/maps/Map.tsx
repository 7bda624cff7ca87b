import type { GeoJSONSource, Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
import { createContext, use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { baseMapStyle, SATELLITE_LAYER_ID } from './baseMap';
import type { BoundingBox, MapCamera, MapViewProps, MarkerProps, ShapeProps } from './mapTypes';
import { toMapLayers } from './shapeLayers';
import { toMapLibraryPadding } from './toMapLibraryPadding';
import { workerUrl } from './workerUrl';

interface LoadedMap {
  map: LibraryMap;
  library: typeof import('./mapLibrary');
}

/** Longest time in milliseconds between the two taps of a double tap on the map. */
const DOUBLE_TAP_MS = 700;

const MapContext = createContext<LoadedMap | null>(null);

const useMap = () => {
  const loadedMap = use(MapContext);
  if (!loadedMap) throw new Error('Shape and Marker must be inside a MapView');
  return loadedMap;
};

const moveCamera = (map: LibraryMap, camera: MapCamera) => {
  if ('box' in camera)
    map.fitBounds(camera.box, { padding: toMapLibraryPadding(camera.padding), duration: 0 });
  else map.easeTo({ ...camera, duration: camera.duration ?? 0 });
};

/**
 * Returns the part of the world that the map shows at first. Without it, the map would first
 * download images of the whole world.
 */
const toInitialView = (camera: MapCamera) =>
  'box' in camera
    ? { bounds: camera.box, fitBoundsOptions: { padding: toMapLibraryPadding(camera.padding) } }
    : camera;

export function MapView({
  label,
  camera,
  onTap,
  onDoubleTap,
  onReady,
  onFail,
  onMove,
  onTouch,
  children,
}: MapViewProps) {
  const frame = useRef<ViewInstance>(null);
  const [loadedMap, setLoadedMap] = useState<LoadedMap | null>(null);
  const lastTap = useRef(0);
  const handleTap = useEffectEvent((at: { lng: number; lat: number }) => {
    lastTap.current = Date.now();
    onTap?.([at.lng, at.lat]);
  });
  const handleZoom = useEffectEvent((eventType: string | undefined) => {
    const byTaps = eventType === 'dblclick' || eventType === 'touchend';
    if (byTaps && Date.now() - lastTap.current < DOUBLE_TAP_MS) onDoubleTap?.();
  });
  const handleReady = useEffectEvent(() => onReady?.());
  const handleFail = useEffectEvent(() => onFail?.());
  const handleMove = useEffectEvent((box: BoundingBox) => onMove?.(box));
  const handleTouch = useEffectEvent((touching: boolean) => onTouch?.(touching));
  const createMap = useEffectEvent((library: LoadedMap['library']) => {
    const map = new library.LibraryMap({
      container: frame.current as unknown as HTMLElement,
      style: baseMapStyle,
      attributionControl: false,
      // The service for satellite images may accept the access token only from this website. The
      // browser must therefore send the address of this website with each request.
      transformRequest: (url) => ({ url, referrerPolicy: 'origin' }),
      ...toInitialView(camera),
    });
    const canvas = map.getCanvas();
    canvas.setAttribute('aria-label', label);
    // Tells screen readers and tests that the map is still loading.
    map.on('dataloading', () => canvas.setAttribute('aria-busy', 'true'));
    map.on('idle', () => canvas.setAttribute('aria-busy', 'false'));
    // Ignores satellite images that can't be loaded. Otherwise the map library would write their
    // address, which contains the access token, to the console.
    map.on('error', () => {});
    map.on('click', ({ lngLat, originalEvent }) => originalEvent.detail < 2 && handleTap(lngLat));
    map.on('zoomstart', ({ originalEvent }) => handleZoom(originalEvent?.type));
    canvas.addEventListener('keydown', ({ key }) => key === 'Enter' && handleTap(map.getCenter()));
    for (const event of ['mousedown', 'touchstart'] as const)
      map.on(event, () => handleTouch(true));
    for (const event of ['mouseup', 'touchend', 'touchcancel'] as const)
      map.on(event, () => handleTouch(false));
    const reportVisibleArea = () => handleMove(map.getBounds().toArray().flat() as BoundingBox);
    map.on('moveend', reportVisibleArea);
    // The map library's own event "load" can't be used, because it waits for all satellite images.
    // Without a connection it would never occur.
    map.once('style.load', () => {
      reportVisibleArea();
      setLoadedMap({ map, library });
      handleReady();
    });
    return map;
  });

  // Loads the map library when the user opens the first map, because the library is half as large
  // as the rest of the app.
  useEffect(() => {
    let map: LibraryMap | undefined;
    let isUnmounted = false;
    import('./mapLibrary')
      .then((library) => {
        if (!isUnmounted) map = createMap(library);
      })
      .catch((error) => {
        console.warn('No map', error);
        if (!isUnmounted) handleFail();
      });
    return () => {
      isUnmounted = true;
      setLoadedMap(null);
      map?.remove();
    };
  }, []);

  const cameraJson = JSON.stringify(camera);
  useEffect(() => {
    if (loadedMap) moveCamera(loadedMap.map, JSON.parse(cameraJson));
  }, [loadedMap, cameraJson]);

  return (
    <>
      <View ref={frame} style={styles.whole} />
      {loadedMap && <MapContext value={loadedMap}>{children}</MapContext>}
    </>
  );
}

/**
 * Downloads the map library in advance, so that users can open maps without a connection later.
 * Doesn't run its code, because that keeps a slow phone busy for a while.
 */
export async function preloadMap() {
  const library = document.querySelector<HTMLMetaElement>('meta[name="map-library"]');
  for (const url of [library?.content, workerUrl]) if (url) await (await fetch(url)).blob();
}

export function Shape(shape: ShapeProps) {
  const { map } = useMap();
  const { id, geometry } = shape;
  const draw = useEffectEvent(() => {
    map.addSource(id, { type: 'geojson', data: geometry });
    const layers = toMapLayers(shape);
    for (const layer of layers)
      map.addLayer(layer, shape.belowSatelliteLayer ? SATELLITE_LAYER_ID : undefined);
    return layers;
  });
  useEffect(() => {
    const layers = draw();
    return () => {
      // Removing the whole map from the screen also removes its shapes, so there is nothing left to
      // remove.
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

export function Marker({ position: [longitude, latitude], zIndex, children }: MarkerProps) {
  const { map, library } = useMap();
  const [element] = useState(() => document.createElement('div'));
  const marker = useRef<LibraryMarker>(null);
  useEffect(() => {
    marker.current ??= new library.LibraryMarker({ element });
    marker.current.setLngLat([longitude, latitude]).addTo(map);
  }, [map, library, element, longitude, latitude]);
  useEffect(() => {
    if (marker.current) marker.current.getElement().style.zIndex = String(zIndex);
  }, [zIndex]);
  useEffect(() => () => void marker.current?.remove(), []);
  return createPortal(children, element);
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
