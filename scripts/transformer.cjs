const { transform } = require('react-native-svg-transformer/expo');

/** The worker of the map library imports plug-ins by URL. The bundler must ignore these imports. */
const worker = /maplibre-gl-worker\.mjs$/;

module.exports.transform = (file) =>
  transform(
    worker.test(file.filename)
      ? { ...file, src: file.src.replaceAll('@vite-ignore', '@metro-ignore') }
      : file,
  );
