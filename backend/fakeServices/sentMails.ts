/** A mail that a real server would have sent. The development server only stores it. */
export interface SentMail {
  to: string;
  subject: string;
  link: string;
}

/**
 * Returns the link for a mail that opens a screen of the app. The app can't read the first
 * parameter of a URL, so the link begins with the unused parameter `from`.
 */
export const createAppLink = (
  appOrigin: string,
  redirectTo: string,
  parameters: Record<string, string | number>,
) => {
  const encodedParameters = Object.entries(parameters).map(
    ([name, value]) => `&${name}=${encodeURIComponent(value)}`,
  );
  return `${appOrigin}/?from=mail&redirectTo=${redirectTo}${encodedParameters.join('')}`;
};
