import type { FormField, FormRule } from '@/database/tables/jsonColumnContents';
import { evaluateFormula } from '@/utils/fieldFormula';
import { formatAmount, isNormalizedAmount } from '@/utils/numbers';
import { typedKeys } from '@/utils/objectsAndLists';
import type { FormQuestion, ParsedForm } from './parseFormDefinition';

/**
 * The values of a form by the `dataKey` of their fields. Fields that haven't been filled are null.
 */
export type FormValues = Record<string, unknown>;

const isEmpty = (value: unknown) =>
  value == null || value === '' || (Array.isArray(value) && value.length === 0);

/**
 * Returns whether the values meet all visibility rules of a field. The number 1 and the text "1"
 * are different values.
 */
const checkFieldVisibilityRules = (
  { visibilityRules }: Pick<FormField, 'visibilityRules'>,
  values: FormValues,
): boolean =>
  (visibilityRules ?? []).every(({ dataKey, valueInt = null }) => {
    const value = values[dataKey] ?? null;
    return Array.isArray(value) ? value.includes(valueInt) : value === valueInt;
  });

/** Returns the fields that the form shows for these values, in display order. */
export const findVisibleQuestions = ({ groups }: ParsedForm, values: FormValues): FormQuestion[] =>
  groups.flat().filter((question) => checkFieldVisibilityRules(question, values));

/**
 * Converts a pattern from the server to a regular expression. Returns undefined if the pattern is
 * invalid.
 */
function parsePattern(pattern: unknown): RegExp | undefined {
  try {
    return new RegExp(String(pattern));
  } catch {
    return undefined;
  }
}

const isAmountField = ({ input }: FormQuestion) => input === 'number' || input === 'decimal';

/**
 * For each kind of validation rule, returns whether a value breaks the rule. If a value breaks
 * several rules, the form shows the error of the rule that comes first in this object.
 */
const isBroken = {
  required: (value: unknown, limit: unknown) => Boolean(limit) && isEmpty(value),
  min: (value: unknown, limit: unknown) => Number(value) < Number(limit),
  max: (value: unknown, limit: unknown) => Number(value) > Number(limit),
  pattern: (value: unknown, limit: unknown, question: FormQuestion) => {
    const pattern = parsePattern(limit);
    if (!pattern || typeof value !== 'string' || pattern.test(value)) return false;
    // The server's pattern for an amount may require commas between thousands, but the form stores
    // amounts without commas. So the amount is also checked with commas.
    return !(isAmountField(question) && pattern.test(formatAmount(value)));
  },
};

type RuleName = keyof typeof isBroken;
const ruleNames = typedKeys(isBroken);

export interface RuleViolation {
  rule: RuleName;
  limit?: unknown;
  /** Translation key of the error message that the field has for this validation rule. */
  messageKey: string;
}

const limitOf = (rule: FormRule) => (rule as unknown as Record<string, unknown>)[rule.name];

/** Returns the formula of a `min` or `max` rule whose limit depends on other fields of the form. */
const formulaOf = (rule: FormRule): string | undefined => {
  const limit = limitOf(rule);
  const isNumber = /^(min|max)$/i.test(rule.name);
  return isNumber && typeof limit === 'string' && Number.isNaN(Number(limit)) ? limit : undefined;
};

/** Returns whether a change in another field can make this form field valid or invalid. */
export const dependsOnOtherFields = ({ rules }: FormQuestion) => rules.some(formulaOf);

/**
 * Returns the validation rules that the app checks for a form field, by lower-case name. If a field
 * has two rules with the same name, the later one counts.
 */
function activeRules(
  { dataKey, rules, checks }: FormQuestion,
  values: FormValues,
): Map<string, RuleViolation> {
  const found = new Map<string, RuleViolation>();
  for (const rule of rules) {
    const name = rule.name.toLowerCase() as RuleName;
    if (checks === 'all' || (checks === 'required' && name === 'required')) {
      const formula = formulaOf(rule);
      const limit = formula ? evaluateFormula(formula, values) : limitOf(rule);
      // The limit of a validation rule can depend on other fields. The rule is ignored until the
      // user has filled these fields.
      if (formula && limit === null) continue;
      found.set(name, { rule: name, limit, messageKey: `${dataKey}_${rule.name}` });
    }
  }
  return found;
}

/**
 * Returns the first validation rule that the value of a form field breaks, or undefined if the
 * value is valid.
 */
export function findRuleViolation(
  question: FormQuestion,
  values: FormValues,
): RuleViolation | undefined {
  const value = values[question.dataKey];
  const checks = activeRules(question, values);
  const isInvalidAmount =
    isAmountField(question) && !isEmpty(value) && !isNormalizedAmount(String(value));
  for (const name of ruleNames) {
    const check = checks.get(name);
    const applies = name === 'required' || !isEmpty(value);
    if (check && applies && isBroken[name](value, check.limit, question)) return check;
  }
  return isInvalidAmount
    ? { rule: 'pattern', messageKey: `${question.dataKey}_pattern` }
    : undefined;
}

export const isRequiredField = ({ rules }: Pick<FormField, 'rules'>) =>
  rules.some(({ name }) => name.toLowerCase() === 'required');
