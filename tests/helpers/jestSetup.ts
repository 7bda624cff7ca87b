// The application is tested over a real database, a real store and a real back end, whose work ends at
// its own pace; tests wait for what it brings.

beforeEach(() => {
  // React would have each such change announced beforehand.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
});

afterAll(() => {
  // What still runs after the last test has nobody to tell.
  for (const say of ['log', 'warn', 'error'] as const) console[say] = () => {};
});
