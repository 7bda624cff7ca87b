/** Parses a JSON text. Returns `fallback` if the text is missing or invalid. */
export function parseJsonOr<Value>(text: string | null | undefined, fallback: Value): Value {
  if (!text) return fallback;
  try {
    return JSON.parse(text);
  } catch (error) {
    console.warn('A stored text is not valid JSON', error);
    return fallback;
  }
}
