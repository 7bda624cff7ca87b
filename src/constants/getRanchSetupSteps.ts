import type { Translate } from '@/localization/translationKey';
import { colors } from './colors';

/**
 * Returns the steps that the dashboard shows to the owner of a new ranch, such as adding the first
 * animal.
 */
export const stepsData = (t: Translate) => [
  {
    step: '01',
    title: t('RANCH_DETAILS'),
    description: t('RANCH_DETAILS_DESC'),
    status: t('COMPLETED'),
    buttonText: t('ADD_RANCH_DETAILS'),
    badgeText: t('RANCH_ADDED'),
    svgIcon: 'ranch' as const,
    cardColor: colors.lightBlue100,
    cardTextColor: colors.primary800,
  },
  {
    step: '02',
    title: t('PASTURES'),
    description: t('NEW_PASTURE_DESCRIPTION_KEY'),
    status: t('IN_PROGRESS'),
    buttonText: t('ADD_PASTURE'),
    badgeText: t('ONE_PASTURE_ADDED'),
    svgIcon: 'fence' as const,
    cardColor: colors.lightYellow100,
    cardTextColor: colors.orange100,
  },
  {
    step: '03',
    title: t('CATTLE'),
    description: t('CATTLE_DESC'),
    status: t('NOT_STARTED'),
    buttonText: t('ADD_ANIMAL'),
    badgeText: t('NO_ANIMAL_ADDED'),
    svgIcon: 'cow' as const,
    cardColor: colors.lightGray100,
    cardTextColor: colors.subHeading,
  },
];
