// Two kinds of test: what thinks runs in plain Node.js with real SQLite and the real back end;
// what draws (*.test.tsx) runs on React Native's own test platform. A facility of the device that
// has a double in tests/doubles is replaced by it in both.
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

module.exports = {
  projects: [
    {
      displayName: 'logic',
      testEnvironment: 'node',
      testMatch: ['<rootDir>/{src,backend,tests}/**/*.test.ts'],
      testPathIgnorePatterns: ['/node_modules/', '<rootDir>/tests/journeys/'],
      moduleNameMapper,
    },
    {
      displayName: 'screens',
      preset: 'jest-expo/ios',
      testMatch: ['<rootDir>/src/**/*.test.tsx'],
      moduleNameMapper,
    },
  ],
};
