const { getConfig } = require('expo/config');
const { getSentryExpoConfig } = require('@sentry/react-native/metro');

// Adds debug ids to the bundles, which link crash reports to source maps.
const config = getSentryExpoConfig(__dirname, {
  includeWebReplay: false,
  includeWebFeedback: false,
  injectReleaseForWeb: false,
  enableSourceContextInDevelopment: false,
  optionsFile: false,
});
const { resolver, transformer } = config;

// The settings are compiled into a file, so the cache is valid only for the same settings.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp.extra);

// SVG files are imported as components; SQLite for the browser is a wasm file.
transformer.babelTransformerPath = require.resolve('./scripts/transformer.cjs');
resolver.assetExts = [...resolver.assetExts.filter((extension) => extension !== 'svg'), 'wasm'];
resolver.sourceExts = [...resolver.sourceExts, 'svg'];

module.exports = config;
