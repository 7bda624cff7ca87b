import { Parser } from '@hapi/formula';

/** Functions that formulas can call. Without a prototype, the object has no inherited functions. */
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
 * Caches parsed formulas, because forms compute them at every keystroke. An invalid formula is
 * logged only once.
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

/** Returns the names of the fields that a formula uses. */
export const fieldsInFormula = (expression: string): string[] => [
  ...(getFormula(expression)?.names ?? []),
];

/**
 * Computes a formula field of a form from the values of the other fields. Returns null if a field
 * has no value or the result is not a finite number.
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
