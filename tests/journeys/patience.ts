// A first sync in a browser on a busy machine takes its time.
jest.setTimeout(120_000);
