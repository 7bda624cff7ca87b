const { transform } = require('react-native-svg-transformer/expo');

/** The map's worker loads plug-ins by address, which is not for the bundler. */
const worker = /maplibre-gl-worker\.mjs$/;

module.exports.transform = (file) =>
  transform(
    worker.test(file.filename)
      ? { ...file, src: file.src.replaceAll('@vite-ignore', '@metro-ignore') }
      : file,
  );
