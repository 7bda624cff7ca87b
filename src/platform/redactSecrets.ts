const NAMES = /token|password|authorization|secret|cookie/i;
const BEARER = /\bbearer\s+\S+/gi;
/** A signed token, and any address that carries one, as mailed links do. */
const TOKEN = /(?<![\w-])eyJ[\w-]+\.[\w-]+\.|token(=|%3D)/i;
const HIDDEN = '…';

/** Word by word: a pattern that looks for the beginning of a long one takes seconds. */
const safeText = (text: string) =>
  text.replace(BEARER, HIDDEN).replace(/\S+/g, (word) => (TOKEN.test(word) ? HIDDEN : word));

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** A copy that may leave the device: whatever opens an account is blotted out. */
export function redactSecrets<Value>(value: Value): Value {
  const safe = (inner: unknown): unknown => {
    if (typeof inner === 'string') return safeText(inner);
    if (Array.isArray(inner)) return inner.map(safe);
    if (!isRecord(inner)) return inner;
    return Object.fromEntries(
      Object.entries(inner).map(([name, held]) => [name, NAMES.test(name) ? HIDDEN : safe(held)]),
    );
  };
  return safe(value) as Value;
}
