import './map.css';
import { setWorkerUrl } from 'maplibre-gl';
import { workerUrl } from './workerUrl';

// The map library runs a part of its code in a web worker. It must start the worker as a classic
// script, not as a module, and decides this by the end of the file's address.
setWorkerUrl(`${workerUrl}#.cjs`);

export { Map as LibraryMap, Marker as LibraryMarker } from 'maplibre-gl';
