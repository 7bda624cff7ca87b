/** A mail that a real back end would have sent. */
export interface SentMail {
  to: string;
  subject: string;
  link: string;
}

/**
 * A link that opens the application on one of its screens. The application reads the address as a
 * row of fields and would take the first one for a part of the address, so that one only fills the place.
 */
export const createAppLink = (
  page: string,
  redirectTo: string,
  fields: Record<string, string | number>,
) => {
  const rest = Object.entries(fields).map(
    ([name, value]) => `&${name}=${encodeURIComponent(value)}`,
  );
  return `${page}/?from=mail&redirectTo=${redirectTo}${rest.join('')}`;
};
