import { Parser } from '@hapi/formula';

/**
 * The functions that formulas in forms may call. The object has no prototype, so that a formula
 * can't call functions that all objects inherit.
 */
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

type Values = Readonly<Record<string, unknown>>;

interface Formula {
  names: ReadonlySet<string>;
  compute: (values: Values) => number;
}

function parse(expression: string): Formula {
  const names = new Set<string>();
  let values: Values = {};
  const formula = new Parser<number>(expression, {
    constants: { __proto__: null },
    functions: functions as unknown as Record<string, (...numbers: number[]) => number>,
    reference: (name) => {
      names.add(name);
      return () => Number(values[name]);
    },
  });
  return {
    names,
    compute(newValues) {
      values = newValues;
      return formula.evaluate();
    },
  };
}

/**
 * Remembers formulas that were already parsed, because a form computes them again at every
 * keystroke. This way, an invalid formula is also logged only once.
 */
const formulaCache = new Map<string, Formula | undefined>();

function getFormula(expression: string): Formula | undefined {
  if (!formulaCache.has(expression))
    formulaCache.set(
      expression,
      logErrors(() => parse(expression)),
    );
  return formulaCache.get(expression);
}

function logErrors<Result>(work: () => Result): Result | undefined {
  try {
    return work();
  } catch (error) {
    console.error('[evaluateFormula] Formula evaluation failed:', error);
    return undefined;
  }
}

/** Returns the names of the form fields that a formula uses. */
export const getFieldsInFormula = (expression: string): string[] => [
  ...(getFormula(expression)?.names ?? []),
];

/**
 * Computes the value of a form field from a formula and the values of other fields. Returns null if
 * one of these fields has no value or the result is not a finite number.
 */
export function evaluateFormula(
  expression: string | null | undefined,
  values: Values,
): number | null {
  const formula = expression ? getFormula(expression) : undefined;
  if (!formula) return null;
  for (const name of formula.names) {
    if (!Object.hasOwn(values, name) || values[name] == null) return null;
  }
  const result = logErrors(() => formula.compute(values));
  return Number.isFinite(result) ? (result as number) : null;
}
