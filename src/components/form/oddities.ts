import { namesInFormula } from '@/utils/formula';
import { typeOf } from './fieldTypes';
import type { ReadForm } from './readForm';
import { readPattern, ruleNames } from './rules';

/** What a definition asks for in vain, told for whoever wrote it. The form does without. */
export function oddities({ fields, leading, formulas }: ReadForm): string[] {
  const keys = new Set(fields.map(({ dataKey }) => dataKey));
  const known = new Set<string>([...ruleNames, 'isaveragefield']);
  return [
    ...fields.flatMap(({ dataKey, fieldTypeId, rules, visibilityRules = [] }) => [
      ...(typeOf({ fieldTypeId }) ? [] : [`${dataKey}: no field has the type ${fieldTypeId}`]),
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
