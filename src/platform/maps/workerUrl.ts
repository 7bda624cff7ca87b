declare const require: { unstable_resolveWorker(module: string): string };

/** Where the map's library finds its worker. */
export const workerUrl = require.unstable_resolveWorker('maplibre-gl/dist/maplibre-gl-worker.mjs');
