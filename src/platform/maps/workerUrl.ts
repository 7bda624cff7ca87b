declare const require: { unstable_resolveWorker(module: string): string };

/** Address of the script that the map library runs in the background. */
export const workerUrl = require.unstable_resolveWorker('maplibre-gl/dist/maplibre-gl-worker.mjs');
