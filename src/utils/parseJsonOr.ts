/** The value of a JSON text that may be missing or damaged. */
export function parseJsonOr<Value>(text: string | null | undefined, fallback: Value): Value {
  if (!text) return fallback;
  try {
    return JSON.parse(text);
  } catch (error) {
    console.warn('A stored text is no JSON', error);
    return fallback;
  }
}
