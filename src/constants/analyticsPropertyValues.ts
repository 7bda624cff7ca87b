/** Texts that the app sends as values of properties in analytics events. */
export const decision = { YES: 'Yes', NO: 'No' } as const;
export const connectivityStatus = { online: 'online', offline: 'offline' } as const;
export const signupType = { SOCIAL: 'Social', EMAIL: 'Email' } as const;
export const signupSocialType = { GOOGLE: 'Google', APPLE: 'Apple' } as const;
