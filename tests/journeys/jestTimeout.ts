// A high limit for whole tests. Each step of a test has its own, shorter timeout.
jest.setTimeout(600_000);
