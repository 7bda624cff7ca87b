import './map.css';
import { setWorkerUrl } from 'maplibre-gl';
import { worker } from './worker';

// The bundler makes a classic script of the worker, which the library tells by the end of its address.
setWorkerUrl(`${worker}#.cjs`);

export { Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
