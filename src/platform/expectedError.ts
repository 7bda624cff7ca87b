/**
 * A failure that belongs to a ranch's day, such as a missing connection or a wrong password. Reports of
 * these would bury the others, and their words may name records.
 */
export class ExpectedError extends Error {}
