// Jest's own runner. A worker that is told to end does so at once: taking its memory apart, or waiting
// for a delay that the application has begun, lasts so long that Jest believes in a leak and says so.
const END = 2;
if (process.send) process.on('message', ([told]) => told === END && process.exit());

module.exports = require('jest-circus/runner');
