/**
 * Replaces the first "$" in a text by the first value, and the first "@" by the second value.
 * Placeholders inside the values are not replaced.
 */
export function fillPlaceholders(text: string, ...[first, second]: [unknown, unknown?]) {
  const values = new Map([
    ['$', first],
    ['@', second],
  ]);
  return text.replace(/[$@]/g, (placeholder) => {
    const value = values.get(placeholder);
    values.delete(placeholder);
    return value === undefined ? placeholder : String(value);
  });
}
