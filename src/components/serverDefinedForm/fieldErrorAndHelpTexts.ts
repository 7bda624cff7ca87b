import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { RuleViolation } from './fieldRules';
import type { FormQuestion } from './parseFormDefinition';

/**
 * Translates a key that is built from a field's name. Returns undefined if there is no such
 * translation.
 */
const translateIfExists = (t: Translate, key: string): string | undefined => {
  const text = t(toTranslationKey(key));
  return text === key ? undefined : text;
};

/**
 * Returns the error message for a value that breaks a validation rule: the field's own message, or
 * else a general one.
 */
export const ruleViolationText = (t: Translate, { messageKey, rule, limit }: RuleViolation) =>
  translateIfExists(t, messageKey) ?? fillPlaceholders(t(`FIELD_${rule}`), limit);

/**
 * Returns the explanation that opens from the info icon beside a field's label, or undefined if the
 * field has none. If users select one value from a list in this field, the explanation's
 * translation key contains the key of the activity, otherwise the key of the field. In a form that
 * serves several activities, fields for decimal numbers can have an explanation even without
 * `showTooltip`.
 */
export function getFieldTooltip(t: Translate, question: FormQuestion) {
  const { dataKey, showTooltip, input, valueSource: grows, activityKey } = question;
  const isChoice = input === 'select';
  const isExplained = isChoice
    ? showTooltip && activityKey && !grows
    : showTooltip || (input === 'decimal' && activityKey);
  const key = isChoice ? `${activityKey}_TOOL_TIP` : `${dataKey}_TOOLTIP`;
  const text = isExplained ? translateIfExists(t, key) : undefined;
  return text ? { text, button: translateIfExists(t, `${key}_BUTTON`) ?? t('OK') } : undefined;
}

/**
 * Returns the labels of the form in which users add a value to a list. If the list has no
 * translations of its own, the labels are built from the name of the list.
 */
export function getLabelsForAddingValue(t: Translate, { name }: FormQuestion) {
  const label = t(toTranslationKey(name));
  const nameLabel = label.endsWith(t('NAME')) ? label : `${label} ${t('NAME')}`;
  return {
    label: translateIfExists(t, `ADD_NEW_${name}`) ?? `${t('ADD_NEW_')} ${label}`,
    inputLabel: translateIfExists(t, `${name}_NAME`) ?? nameLabel,
    placeholder: translateIfExists(t, `ENTER_${name}_NAME`) ?? `${t('ENTER')} ${nameLabel}`,
  };
}
