// Four kinds of test: what thinks runs in plain Node.js with real SQLite and the real back end;
// what draws (*.test.tsx) runs on React Native's own test platform; journeys walk through the built
// application in Chromium, and through the phones' bundles. A facility of the device that has a double
// in tests/doubles is replaced by it in the first two.
const { existsSync, readdirSync } = require('node:fs');
const { isBuiltin } = require('node:module');
const expo = require('jest-expo/ios/jest-preset');

// An editor may start the tests with a Node.js of its own.
if (!isBuiltin('node:sqlite')) {
  throw new Error(
    `Node.js ${process.version} is too old for the tests: use node_modules/node/bin/node`,
  );
}

const doubles = existsSync('tests/doubles') ? readdirSync('tests/doubles') : [];
/** Jest can't load the modern modules that this one consists of; here it is in a single file. */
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
  // The same for what computes charts.
  '^(d3-[a-z-]+)$': '<rootDir>/node_modules/$1/dist/$1.min.js',
  '\\.svg$': '<rootDir>/tests/helpers/svgDouble.tsx',
  ...sources,
};

/** What is our own runs through the React Compiler here, too, as it does in every build. */
const [[, [babel, options]]] = Object.entries(expo.transform).filter(([, by]) => Array.isArray(by));
const compiled = { ...options, caller: { ...options.caller, supportsReactCompiler: true } };
const transform = { '^(?!.*/node_modules/).*\\.tsx?$': [babel, compiled], ...expo.transform };

const testRunner = '<rootDir>/tests/helpers/runner.cjs';
const setupFilesAfterEnv = ['<rootDir>/tests/helpers/ownPace.ts'];

/** Node.js runs modern code as it is: only types go, and modules take Jest's form. */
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
  // The one package of the back end that comes as a modern module only.
  transformIgnorePatterns: ['/node_modules/(?!content-disposition/)'],
};

module.exports = {
  // A back end, two phones and a demo ranch take their time on a busy machine.
  testTimeout: 30_000,
  // The system takes back the memory of a worker that has ended, which lasts on a busy machine.
  workerGracefulExitTimeout: 10_000,
  reporters: ['<rootDir>/tests/helpers/reporter.cjs', 'summary'],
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
      setupFilesAfterEnv: [...setupFilesAfterEnv, '<rootDir>/tests/helpers/patience.ts'],
      moduleNameMapper,
      transform,
      // The store's packages offer React Native their modern form only.
      transformIgnorePatterns: expo.transformIgnorePatterns.map((pattern) =>
        pattern.replace('(?!(', '(?!(react-redux|@reduxjs|immer|'),
      ),
    },
    {
      ...inNode,
      displayName: 'journeys',
      testEnvironment: '<rootDir>/tests/journeys/environment.cjs',
      moduleNameMapper: { ...pdfkit, ...sources },
      testMatch: ['<rootDir>/tests/journeys/*.test.ts'],
      globalSetup: '<rootDir>/tests/journeys/setup.ts',
      setupFilesAfterEnv: ['<rootDir>/tests/journeys/timeout.ts'],
    },
    {
      ...inNode,
      displayName: 'phones',
      testEnvironment: '<rootDir>/tests/journeys/environment.cjs',
      moduleNameMapper,
      testMatch: ['<rootDir>/tests/phone/*.test.ts'],
      globalSetup: '<rootDir>/tests/phone/setup.ts',
      setupFilesAfterEnv: ['<rootDir>/tests/journeys/timeout.ts'],
    },
  ],
};
