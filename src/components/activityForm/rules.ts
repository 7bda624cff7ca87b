import type { FormField, FormRule } from '@/database/tables/jsonTypes';
import { evaluateFormula } from '@/utils/formula';
import { formatAmount, isAmount } from '@/utils/numbers';
import { typedKeys } from '@/utils/typedKeys';
import type { ParsedForm, Question } from './parseFormDefinition';

/** What stands in a form, by the `dataKey` of its fields; null where nothing was answered. */
export type Values = Record<string, unknown>;

const isEmpty = (value: unknown) =>
  value == null || value === '' || (Array.isArray(value) && value.length === 0);

/** Whether all that the field depends on is chosen. A number never means its text. */
const checkFieldVisibilityRules = (
  { visibilityRules }: Pick<FormField, 'visibilityRules'>,
  values: Values,
): boolean =>
  (visibilityRules ?? []).every(({ dataKey, valueInt = null }) => {
    const value = values[dataKey] ?? null;
    return Array.isArray(value) ? value.includes(valueInt) : value === valueInt;
  });

/** The questions that are on the screen, in their order. */
export const visibleQuestions = ({ groups }: ParsedForm, values: Values): Question[] =>
  groups.flat().filter((question) => checkFieldVisibilityRules(question, values));

/** Nothing for what is no pattern. */
function readPattern(pattern: unknown): RegExp | undefined {
  try {
    return new RegExp(String(pattern));
  } catch {
    return undefined;
  }
}

const asksAmount = ({ input }: Question) => input === 'number' || input === 'decimal';

/** Whether the value breaks the rule, by the rule's name and in the order of telling. */
const broken = {
  required: (value: unknown, bound: unknown) => Boolean(bound) && isEmpty(value),
  min: (value: unknown, bound: unknown) => Number(value) < Number(bound),
  max: (value: unknown, bound: unknown) => Number(value) > Number(bound),
  pattern: (value: unknown, bound: unknown, question: Question) => {
    const pattern = readPattern(bound);
    if (!pattern || typeof value !== 'string' || pattern.test(value)) return false;
    // It may ask for commas between thousands.
    return !(asksAmount(question) && pattern.test(formatAmount(value)));
  },
};

type RuleName = keyof typeof broken;
const ruleNames = typedKeys(broken);

export interface RuleViolation {
  rule: RuleName;
  bound?: unknown;
  /** Names the field's own words for it. */
  message: string;
}

const boundOf = (rule: FormRule) => (rule as unknown as Record<string, unknown>)[rule.name];

/** The bound of a number may be a formula of other answers. */
const formulaOf = (rule: FormRule): string | undefined => {
  const bound = boundOf(rule);
  const isNumber = /^(min|max)$/i.test(rule.name);
  return isNumber && typeof bound === 'string' && Number.isNaN(Number(bound)) ? bound : undefined;
};

/** Whether another answer can put this one right or wrong. */
export const dependsOnOtherFields = ({ rules }: Question) => rules.some(formulaOf);

/** The rules that this form checks. Of two with one name, whatever the case, the later one holds. */
function checksOf(
  { dataKey, rules, checks }: Question,
  values: Values,
): Map<string, RuleViolation> {
  const found = new Map<string, RuleViolation>();
  for (const rule of rules) {
    const name = rule.name.toLowerCase() as RuleName;
    if (checks === 'all' || (checks === 'required' && name === 'required')) {
      const formula = formulaOf(rule);
      const bound = formula ? evaluateFormula(formula, values) : boundOf(rule);
      // The answers that decide it are still to come.
      if (formula && bound === null) continue;
      found.set(name, { rule: name, bound, message: `${dataKey}_${rule.name}` });
    }
  }
  return found;
}

/** The first thing that is wrong with an answer, given all of them. */
export function findRuleViolation(question: Question, values: Values): RuleViolation | undefined {
  const value = values[question.dataKey];
  const checks = checksOf(question, values);
  const isUnreadable = asksAmount(question) && !isEmpty(value) && !isAmount(String(value));
  for (const name of ruleNames) {
    const check = checks.get(name);
    const applies = name === 'required' || !isEmpty(value);
    if (check && applies && broken[name](value, check.bound, question)) return check;
  }
  return isUnreadable ? { rule: 'pattern', message: `${question.dataKey}_pattern` } : undefined;
}

export const isRequired = ({ rules }: Pick<FormField, 'rules'>) =>
  rules.some(({ name }) => name.toLowerCase() === 'required');
