import './map.css';
import { setWorkerUrl } from 'maplibre-gl';

declare const require: { unstable_resolveWorker(module: string): string };

// The bundler makes a classic script of the worker, which the library tells by the end of its address.
const worker = require.unstable_resolveWorker('maplibre-gl/dist/maplibre-gl-worker.mjs');
setWorkerUrl(`${worker}#.cjs`);

/** The browser keeps it, and finds it when the first map is drawn. */
export const fetchWorker = async () => {
  await (await fetch(worker)).blob();
};

export { Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
