const isGallery = (file = '') => /screens.gallery/.test(file);

module.exports = (api) => {
  api.cache(true);
  return {
    presets: ['babel-preset-expo'],
    overrides: [{ test: isGallery, plugins: ['./scripts/showCode.cjs'] }],
  };
};
