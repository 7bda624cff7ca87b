declare const require: { unstable_resolveWorker(module: string): string };

/** Address of the map library's web worker. */
export const workerUrl = require.unstable_resolveWorker('maplibre-gl/dist/maplibre-gl-worker.mjs');
