// Three kinds of test: what thinks runs in plain Node.js with real SQLite and the real back end;
// what draws (*.test.tsx) runs on React Native's own test platform; journeys walk through the built
// application in Chromium. A facility of the device that has a double in tests/doubles is replaced
// by it in the first two.
const { existsSync, readdirSync } = require('node:fs');

const doubles = existsSync('tests/doubles') ? readdirSync('tests/doubles') : [];
const moduleNameMapper = {
  ...Object.fromEntries(
    doubles.map((file) => {
      const name = file.replace(/\.tsx?$/, '');
      return [`^@/platform/${name}$`, `<rootDir>/tests/doubles/${name}`];
    }),
  ),
  '\\.svg$': '<rootDir>/tests/svgDouble.tsx',
  '^@/(.*)$': '<rootDir>/src/$1',
};

// The one package of the back end that comes as a modern module only.
const transformIgnorePatterns = ['/node_modules/(?!content-disposition/)'];

module.exports = {
  // A back end, two phones and a demo ranch take their time on a busy machine.
  testTimeout: 30_000,
  projects: [
    {
      displayName: 'logic',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/{src,backend,tests}/**/*.test.ts'],
      testPathIgnorePatterns: ['/node_modules/', '<rootDir>/tests/journeys/'],
      moduleNameMapper,
      transformIgnorePatterns,
    },
    {
      displayName: 'screens',
      preset: 'jest-expo/ios',
      testMatch: ['<rootDir>/src/**/*.test.tsx'],
      moduleNameMapper,
    },
    {
      displayName: 'journeys',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/tests/journeys/*.test.ts'],
      transformIgnorePatterns,
      globalSetup: '<rootDir>/tests/journeys/setup.ts',
      setupFilesAfterEnv: ['<rootDir>/tests/journeys/patience.ts'],
    },
  ],
};
