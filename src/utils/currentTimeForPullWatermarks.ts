/**
 * Returns the current local time with its difference from UTC, in the format in which the app
 * stores the time of the last download of a database table. The format must not change, because
 * phones have already stored times in this format.
 */
export const getCurrentUtcDateTime = () => new Date().toString();
