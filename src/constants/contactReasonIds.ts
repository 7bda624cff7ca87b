/** Id of the contact reason that is preselected. */
export const FEEDBACK_REASON_ID = 2;

/** Id of the contact reason for users who want to delete their account. */
export const DELETE_ACCOUNT_ID = 6;
