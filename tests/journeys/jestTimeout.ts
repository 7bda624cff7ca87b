// Each step has its own patience; how long a whole journey lasts says how busy the machine is.
jest.setTimeout(600_000);
