// What the application logs while it is tested is shown where a test has failed. Errors, such as the
// complaints of React, always are.
const { DefaultReporter, VerboseReporter } = require('@jest/reporters');

module.exports = function Reporter(options) {
  const reporter = new (options.verbose ? VerboseReporter : DefaultReporter)(options);
  const print = reporter.printTestFileHeader;
  reporter.printTestFileHeader = (path, project, result) => {
    const hasFailed = result.numFailingTests > 0 || result.testExecError;
    const logged = result.console?.filter(({ type }) => hasFailed || type === 'error');
    print.call(reporter, path, project, {
      ...result,
      console: logged?.length ? logged : undefined,
    });
  };
  return reporter;
};
