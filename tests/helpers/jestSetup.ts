beforeEach(() => {
  // Prevents warnings about state updates outside `act`. Tests use a real database and server, so
  // updates come at any time.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
});

afterAll(() => {
  // Turns logging off, because Jest reports an error if background work logs after the last test.
  for (const method of ['log', 'warn', 'error'] as const) console[method] = () => {};
});
