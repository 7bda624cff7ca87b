import './map.css';
import { setWorkerUrl } from 'maplibre-gl';

declare const require: { unstable_resolveWorker(module: string): string };

// The bundler makes a classic script of the worker, which the library tells by the end of its address.
setWorkerUrl(`${require.unstable_resolveWorker('maplibre-gl/dist/maplibre-gl-worker.mjs')}#.cjs`);

export { Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
