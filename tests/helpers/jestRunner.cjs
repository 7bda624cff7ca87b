// Jest's runner, but a worker process exits at once when Jest asks it to end. Otherwise timers of the
// app keep the process running, and Jest warns about a leak.
const CHILD_MESSAGE_END = 2;
if (process.send) process.on('message', ([type]) => type === CHILD_MESSAGE_END && process.exit());

module.exports = require('jest-circus/runner');
