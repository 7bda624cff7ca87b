import { Parser } from '@hapi/formula';

/** What a formula may call. Nothing is inherited, so no other name leads anywhere. */
const functions = {
  __proto__: null,
  abs: Math.abs,
  ceil: Math.ceil,
  floor: Math.floor,
  max: Math.max,
  min: Math.min,
  round: Math.round,
  sqrt: Math.sqrt,
};

/** Fields hold amounts as they were typed, with commas between thousands. */
const toNumber = (value: unknown) =>
  Number(typeof value === 'string' ? value.replaceAll(',', '') : value);

/**
 * Computes a formula field of a form from the values of its other fields. Gives null unless every
 * field named has a value and the result is a number that can be written down.
 */
export function evaluateFormula(
  expression: string | null | undefined,
  values: Readonly<Record<string, unknown>>,
): number | null {
  if (!expression) return null;
  try {
    const names = new Set<string>();
    const formula = new Parser<number>(expression, {
      constants: { __proto__: null },
      functions: functions as unknown as Record<string, (...numbers: number[]) => number>,
      reference: (name) => {
        names.add(name);
        return () => toNumber(values[name]);
      },
    });
    for (const name of names) {
      if (!Object.hasOwn(values, name) || values[name] == null) return null;
    }
    const result = formula.evaluate();
    return Number.isFinite(result) ? result : null;
  } catch (error) {
    console.error('[evaluateFormula] Formula evaluation failed:', error);
    return null;
  }
}
