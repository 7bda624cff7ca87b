// Jest's own runner. A worker that has nothing left to do leaves at once: taking its memory apart
// piece by piece lasts so long that Jest believes in a leak and says so.
if (process.send) process.once('beforeExit', () => process.exit());

module.exports = require('jest-circus/runner');
