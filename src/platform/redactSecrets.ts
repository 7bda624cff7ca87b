const SECRET_NAMES = /token|password|authorization|secret|cookie/i;
const BEARER = /\bbearer\s+\S+/gi;
/**
 * Finds secrets in a text: access tokens (JWT), and addresses that contain a token, such as the
 * links in emails.
 */
const TOKEN = /(?<![\w-])eyJ[\w-]+\.[\w-]+\.|token(=|%3D)/i;
const HIDDEN = '…';

/**
 * Searches each word of a text separately for secrets. Searching the whole text at once takes
 * seconds if it contains a long word.
 */
const redactText = (text: string) =>
  text.replace(BEARER, HIDDEN).replace(/\S+/g, (word) => (TOKEN.test(word) ? HIDDEN : word));

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/**
 * Returns a copy of a value in which "…" replaces all secrets, such as passwords and tokens. Crash
 * reports and logs may contain only such copies.
 */
export function redactSecrets<Value>(value: Value): Value {
  const redact = (inner: unknown): unknown => {
    if (typeof inner === 'string') return redactText(inner);
    if (Array.isArray(inner)) return inner.map(redact);
    if (!isRecord(inner)) return inner;
    return Object.fromEntries(
      Object.entries(inner).map(([name, property]) => [
        name,
        SECRET_NAMES.test(name) ? HIDDEN : redact(property),
      ]),
    );
  };
  return redact(value) as Value;
}
