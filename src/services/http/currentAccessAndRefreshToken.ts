/** The access token and the refresh token of the signed-in user, in memory only. */
export const AccessToken = { token: '', refreshToken: '' };
