/**
 * Base class for errors that are part of normal use, such as a missing connection or a wrong
 * password. They are not sent as crash reports, because they would hide the important ones and may
 * contain names of records.
 */
export class ExpectedError extends Error {}
