const { transform } = require('react-native-svg-transformer/expo');

/** MapLibre's web worker imports plug-ins by URL. The comment `@metro-ignore` stops Metro from bundling them. */
const mapWorkerPath = /maplibre-gl-worker\.mjs$/;

module.exports.transform = (file) =>
  transform(
    mapWorkerPath.test(file.filename)
      ? { ...file, src: file.src.replaceAll('@vite-ignore', '@metro-ignore') }
      : file,
  );
