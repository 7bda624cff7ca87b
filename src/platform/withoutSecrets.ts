const NAMES = /token|password|authorization|secret|cookie/i;
/** A bearer, a signed token, and any address that carries a token, as mailed links do. */
const TEXTS = /bearer\s+[\w.~+/=-]+|\beyJ[\w-]+\.[\w-]+\.[\w-]*|\S*token(=|%3D)\S*/gi;
const HIDDEN = '…';

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** A copy that may leave the device: whatever opens an account is blotted out. */
export function withoutSecrets<Value>(value: Value): Value {
  const safe = (inner: unknown): unknown => {
    if (typeof inner === 'string') return inner.replace(TEXTS, HIDDEN);
    if (Array.isArray(inner)) return inner.map(safe);
    if (!isRecord(inner)) return inner;
    return Object.fromEntries(
      Object.entries(inner).map(([name, held]) => [name, NAMES.test(name) ? HIDDEN : safe(held)]),
    );
  };
  return safe(value) as Value;
}
