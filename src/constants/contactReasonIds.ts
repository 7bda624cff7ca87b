/** Server id of the reason for contacting support that the contact form selects at first. */
export const FEEDBACK_REASON_ID = 2;

/**
 * Server id of the reason for contacting support with which users ask for the deletion of their
 * account.
 */
export const DELETE_ACCOUNT_ID = 6;
