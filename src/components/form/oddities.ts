import type { FormDefinition } from '@/store/rows';
import { namesInFormula } from '@/utils/formula';
import { fieldTypes } from './fieldTypes';
import { readForm } from './readForm';
import { readPattern, ruleNames } from './rules';

/** What a definition asks for in vain, told for whoever wrote it. The form does without. */
export function oddities(definition: Pick<FormDefinition, 'dataKey' | 'forms'>): string[] {
  const { fields, leading, formulas } = readForm(definition);
  const keys = new Set(fields.map(({ dataKey }) => dataKey));
  const known = new Set<string>([...ruleNames, 'isaveragefield']);
  return [
    ...fields.flatMap(({ dataKey, fieldTypeId, rules, visibilityRules = [] }) => [
      ...(fieldTypeId in fieldTypes ? [] : [`${dataKey}: no field has the type ${fieldTypeId}`]),
      ...rules.flatMap((rule) => {
        if (!known.has(rule.name.toLowerCase())) return `${dataKey}: there is no rule ${rule.name}`;
        return rule.name !== 'pattern' || readPattern(rule.pattern)
          ? []
          : `${dataKey}: ${rule.pattern} is no pattern`;
      }),
      ...visibilityRules
        .filter((rule) => !keys.has(rule.dataKey))
        .map((rule) => `${dataKey}: depends on ${rule.dataKey}, which is no field`),
    ]),
    ...formulas.flatMap(({ dataKey, formulaExpression = '' }) =>
      namesInFormula(formulaExpression)
        .filter((name) => !leading.has(name))
        .map((name) => `${dataKey}: ${name} is no field of the first group`),
    ),
  ];
}
