const { getConfig } = require('expo/config');
const { getSentryExpoConfig } = require('@sentry/react-native/metro');

// Bundles get the ids by which crash reports find their source maps.
const config = getSentryExpoConfig(__dirname, {
  includeWebReplay: false,
  includeWebFeedback: false,
  injectReleaseForWeb: false,
  enableSourceContextInDevelopment: false,
  optionsFile: false,
});
const { resolver, transformer } = config;

// The settings become part of a file, so what was made with other settings is of no use.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp.extra);

// Drawings and icons are components; SQLite for the browser is a wasm file.
transformer.babelTransformerPath = require.resolve('./scripts/transformer.cjs');
resolver.assetExts = [...resolver.assetExts.filter((extension) => extension !== 'svg'), 'wasm'];
resolver.sourceExts = [...resolver.sourceExts, 'svg'];

module.exports = config;
