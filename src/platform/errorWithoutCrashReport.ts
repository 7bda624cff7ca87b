/**
 * Base class for errors that are part of normal use, such as a missing connection or a wrong
 * password. The app sends no crash reports for them.
 */
export class ErrorWithoutCrashReport extends Error {}
