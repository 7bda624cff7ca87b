import './map.css';
import { setWorkerUrl } from 'maplibre-gl';
import { workerUrl } from './workerUrl';

// The bundler builds the worker as a classic script, not as a module. The library recognizes this
// by the end of the address.
setWorkerUrl(`${workerUrl}#.cjs`);

export { Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
