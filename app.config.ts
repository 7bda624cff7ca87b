import type { ExpoConfig } from 'expo/config';

export default (): ExpoConfig => ({
  name: 'Ranch Records',
  slug: 'ranch-records',
  version: '1.0.0',
  platforms: ['android', 'ios', 'web'],
  experiments: { reactCompiler: true },
  web: { bundler: 'metro', output: 'single' },
});
