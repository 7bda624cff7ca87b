/**
 * Puts values into a text: the first for its first "$", the second for its first "@". A value is
 * taken as it is, whatever signs it holds.
 */
export function fillPlaceholders(text: string, ...[first, second]: [unknown, unknown?]) {
  const values = new Map([
    ['$', first],
    ['@', second],
  ]);
  return text.replace(/[$@]/g, (sign) => {
    const value = values.get(sign);
    values.delete(sign);
    return value === undefined ? sign : String(value);
  });
}
