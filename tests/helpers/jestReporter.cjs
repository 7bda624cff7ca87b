// Jest's reporter, but prints `console.log` and `console.warn` only for files with a failed test.
// Prints `console.error` always, because React reports mistakes with it.
const { DefaultReporter, VerboseReporter } = require('@jest/reporters');

module.exports = function Reporter(options) {
  const reporter = new (options.verbose ? VerboseReporter : DefaultReporter)(options);
  const print = reporter.printTestFileHeader;
  reporter.printTestFileHeader = (path, project, result) => {
    const hasFailed = result.numFailingTests > 0 || result.testExecError;
    const shownLogs = result.console?.filter(({ type }) => hasFailed || type === 'error');
    print.call(reporter, path, project, {
      ...result,
      console: shownLogs?.length ? shownLogs : undefined,
    });
  };
  return reporter;
};
