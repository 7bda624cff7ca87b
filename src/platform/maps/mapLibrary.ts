import './map.css';
import { setWorkerUrl } from 'maplibre-gl';
import { workerUrl } from './workerUrl';

// The bundler makes a classic script of the worker, which the library tells by the end of its address.
setWorkerUrl(`${workerUrl}#.cjs`);

export { Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
