const { getConfig } = require('expo/config');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
const { resolver, transformer } = config;

// The settings become part of a file, so what was made with other settings is of no use.
config.cacheVersion = JSON.stringify(getConfig(__dirname).exp.extra);

// Drawings and icons are components; SQLite for the browser is a wasm file.
transformer.babelTransformerPath = require.resolve('./scripts/transformer.cjs');
resolver.assetExts = [...resolver.assetExts.filter((extension) => extension !== 'svg'), 'wasm'];
resolver.sourceExts = [...resolver.sourceExts, 'svg'];

module.exports = config;
