// Four Jest projects:
// - logic: tests without screens (*.test.ts) run in Node.js with real SQLite and the development server.
// - screens: component tests (*.test.tsx) run with React Native's Jest preset.
// - journeys: browser tests use the built app in Chromium.
// - phones: tests run the Android and iOS bundles on simulated phones.
// In the first two projects, each module in tests/doubles replaces the src/platform module of its name.
const { existsSync, readdirSync } = require('node:fs');
const { isBuiltin } = require('node:module');
const expo = require('jest-expo/ios/jest-preset');

// An editor may start the tests with an older Node.js than the one in node_modules.
if (!isBuiltin('node:sqlite')) {
  throw new Error(
    `Node.js ${process.version} is too old for the tests: use node_modules/node/bin/node`,
  );
}

const doubles = existsSync('tests/doubles') ? readdirSync('tests/doubles') : [];
/** The single-file build of pdfkit, because Jest can't load its ES modules. */
const pdfkit = { '^pdfkit$': '<rootDir>/node_modules/pdfkit/js/pdfkit.standalone.js' };
const sources = { '^@/(.*)$': '<rootDir>/src/$1' };
const moduleNameMapper = {
  ...Object.fromEntries(
    doubles.map((file) => {
      const name = file.replace(/\.tsx?$/, '');
      return [`^@/platform/${name}$`, `<rootDir>/tests/doubles/${name}`];
    }),
  ),
  ...pdfkit,
  // The single-file builds of the D3 packages, because Jest can't load their ES modules.
  '^(d3-[a-z-]+)$': '<rootDir>/node_modules/$1/dist/$1.min.js',
  '\\.svg$': '<rootDir>/tests/helpers/svgFileDouble.tsx',
  ...sources,
};

/** Runs the project's own files through the React Compiler, as every build does. */
const [[, [babel, options]]] = Object.entries(expo.transform).filter(([, transformer]) =>
  Array.isArray(transformer),
);
const compilerOptions = { ...options, caller: { ...options.caller, supportsReactCompiler: true } };
const transform = {
  '^(?!.*/node_modules/).*\\.tsx?$': [babel, compilerOptions],
  ...expo.transform,
};

const testRunner = '<rootDir>/tests/helpers/jestRunner.cjs';
const setupFilesAfterEnv = ['<rootDir>/tests/helpers/jestSetup.ts'];

/** For Node.js, Babel only removes the types and converts ES modules to CommonJS. */
const inNode = {
  testRunner,
  testEnvironment: 'node',
  transform: {
    '\\.[cm]?[jt]sx?$': [
      'babel-jest',
      {
        configFile: false,
        presets: ['@babel/preset-typescript'],
        plugins: [
          '@babel/plugin-transform-dynamic-import',
          '@babel/plugin-transform-modules-commonjs',
        ],
      },
    ],
  },
  // Transforms `content-disposition` too, because the package has ES modules only.
  transformIgnorePatterns: ['/node_modules/(?!content-disposition/)'],
};

module.exports = {
  // A test that starts a server and two phones can take longer than Jest's default of 5 s.
  testTimeout: 30_000,
  // On a busy machine, a worker process needs several seconds to exit.
  workerGracefulExitTimeout: 10_000,
  reporters: ['<rootDir>/tests/helpers/jestReporter.cjs', 'summary'],
  projects: [
    {
      ...inNode,
      displayName: 'logic',
      testMatch: ['<rootDir>/{src,backend,tests}/**/*.test.ts'],
      testPathIgnorePatterns: ['/node_modules/', '<rootDir>/tests/(journeys|phone)/'],
      setupFilesAfterEnv,
      moduleNameMapper,
    },
    {
      displayName: 'screens',
      preset: 'jest-expo/ios',
      testRunner,
      testMatch: ['<rootDir>/src/**/*.test.tsx'],
      setupFiles: ['react-native-gesture-handler/jestSetup'],
      setupFilesAfterEnv: [...setupFilesAfterEnv, '<rootDir>/tests/helpers/setFindByTimeout.ts'],
      moduleNameMapper,
      transform,
      // Transforms the Redux packages too, because React Native gets their ES modules.
      transformIgnorePatterns: expo.transformIgnorePatterns.map((pattern) =>
        pattern.replace('(?!(', '(?!(react-redux|@reduxjs|immer|'),
      ),
    },
    {
      ...inNode,
      displayName: 'journeys',
      testEnvironment: '<rootDir>/tests/journeys/jestEnvironment.cjs',
      moduleNameMapper: { ...pdfkit, ...sources },
      testMatch: ['<rootDir>/tests/journeys/*.test.ts'],
      globalSetup: '<rootDir>/tests/journeys/buildWebBeforeTests.ts',
      setupFilesAfterEnv: ['<rootDir>/tests/journeys/jestTimeout.ts'],
    },
    {
      ...inNode,
      displayName: 'phones',
      testEnvironment: '<rootDir>/tests/journeys/jestEnvironment.cjs',
      moduleNameMapper,
      testMatch: ['<rootDir>/tests/phone/*.test.ts'],
      globalSetup: '<rootDir>/tests/phone/jestGlobalSetup.ts',
      setupFilesAfterEnv: ['<rootDir>/tests/journeys/jestTimeout.ts'],
    },
  ],
};
