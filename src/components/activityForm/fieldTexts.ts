import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import type { Question } from './parseFormDefinition';
import type { RuleViolation } from './rules';

/** The text of a key that is made from a field's own names, if there is one. */
const textOf = (t: Translate, key: string): string | undefined => {
  const text = t(toTranslationKey(key));
  return text === key ? undefined : text;
};

/** What is wrong, in the field's own words or else in those that fit every field. */
export const violationText = (t: Translate, { message, rule, bound }: RuleViolation) =>
  textOf(t, message) ?? fillPlaceholders(t(`FIELD_${rule}`), bound);

/**
 * What the icon after a label explains: what is typed by itself, a choice by its activity. A form that
 * serves any activity explains every decimal.
 */
export function explanationText(t: Translate, question: Question) {
  const { dataKey, showTooltip, input, valueSource: grows, activityKey } = question;
  const isChoice = input === 'select';
  const isExplained = isChoice
    ? showTooltip && activityKey && !grows
    : showTooltip || (input === 'decimal' && activityKey);
  const key = isChoice ? `${activityKey}_TOOL_TIP` : `${dataKey}_TOOLTIP`;
  const text = isExplained ? textOf(t, key) : undefined;
  return text ? { text, button: textOf(t, `${key}_BUTTON`) ?? t('OK') } : undefined;
}

/** The texts with which a list grows: its own, or put together from the label. */
export function addValueTexts(t: Translate, { name }: Question) {
  const label = t(toTranslationKey(name));
  const named = label.endsWith(t('NAME')) ? label : `${label} ${t('NAME')}`;
  return {
    label: textOf(t, `ADD_NEW_${name}`) ?? `${t('ADD_NEW_')} ${label}`,
    inputLabel: textOf(t, `${name}_NAME`) ?? named,
    placeholder: textOf(t, `ENTER_${name}_NAME`) ?? `${t('ENTER')} ${named}`,
  };
}
