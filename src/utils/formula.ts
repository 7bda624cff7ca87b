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
    compute(given) {
      values = given;
      return formula.evaluate();
    },
  };
}

/** A form computes its few formulas at every keystroke. One that cannot be read is told only once. */
const known = new Map<string, Formula | undefined>();

function read(expression: string): Formula | undefined {
  if (!known.has(expression))
    known.set(
      expression,
      attempt(() => parse(expression)),
    );
  return known.get(expression);
}

function attempt<Result>(work: () => Result): Result | undefined {
  try {
    return work();
  } catch (error) {
    console.error('[evaluateFormula] Formula evaluation failed:', error);
    return undefined;
  }
}

/** The fields that a formula reads. */
export const fieldsInFormula = (expression: string): string[] => [
  ...(read(expression)?.names ?? []),
];

/**
 * Computes a formula field of a form from the values of its other fields. Gives null unless every
 * field named has a value and the result is a number that can be written down.
 */
export function evaluateFormula(
  expression: string | null | undefined,
  values: Values,
): number | null {
  const formula = expression ? read(expression) : undefined;
  if (!formula) return null;
  for (const name of formula.names) {
    if (!Object.hasOwn(values, name) || values[name] == null) return null;
  }
  const result = attempt(() => formula.compute(values));
  return Number.isFinite(result) ? (result as number) : null;
}
