import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '@/components/Button';
import { joinTexts } from '@/components/capitalization';
import { Card } from '@/components/records/Card';
import { Chip } from '@/components/records/Chip';
import { StepIndicator } from '@/components/StepIndicator';
import { Text } from '@/components/Text';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { colors } from '@/constants/colors';
import { useTranslate } from '@/localization/i18n';
import type { Translate } from '@/localization/translationKey';
import { usePastures } from '@/store/ranchDataHooks';
import { useAppSelector } from '@/store/store';
import Ranch from '../../../assets/onboarding/welcome.svg';
import { openRoute } from '../navigation';

/**
 * Returns the steps that the dashboard shows to the owner of a new ranch, such as adding the first
 * animal.
 */
const stepsData = (t: Translate) => [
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

/**
 * The part of the illustration that each setup step shows, as an SVG view box: the barn, the fence,
 * the cows.
 */
const stepViewBoxes = ['130 18 124 124', '214 18 106 124', '4 18 124 124'];
const PICTURE_SIZE = 104;
/** Minimum height of the window in points for the picture and the button below it. */
const MIN_HEIGHT_FOR_PICTURE = 660;

const LOCATIONS = 1;
const CATTLE = 2;

/** Shows the setup steps of a new ranch, until it has an animal. */
export function SetupProgress() {
  const t = useTranslate();
  const pastureCount = usePastures().length;
  const largeText = useHasLargeText();
  const hasPicture = useWindowDimensions().height >= MIN_HEIGHT_FOR_PICTURE && !largeText;
  const returned = useAppSelector(({ enums }) => enums.backNavigation);
  const [current, setCurrent] = useState(LOCATIONS);
  const [handledReturn, setHandledReturn] = useState<typeof returned>();
  if (returned !== handledReturn) {
    setHandledReturn(returned);
    if (returned.isPasture) setCurrent(CATTLE);
  }

  const steps = stepsData(t).map((step, at) => {
    if (at !== LOCATIONS) return step;
    if (pastureCount === 0) return { ...step, badgeText: t('NO_PASTURE_YET') };
    // The server creates one pasture for every new ranch, so this setup step is completed only when
    // the user has added another pasture.
    if (pastureCount === 1) return step;
    return {
      ...step,
      status: t('COMPLETED'),
      cardColor: colors.lightBlue100,
      cardTextColor: colors.primary800,
      badgeText: joinTexts(pastureCount, t('PASTURES_ADDED')),
    };
  });
  const currentStep = steps[current];
  if (!currentStep) return null;

  return (
    <>
      <View style={styles.words}>
        <Text variant="display" role="heading" aria-level={1}>
          {t('WELCOME_TO_APP_HEAD')}
        </Text>
        <Text color={themeColors.quiet}>{t('APP_DESCRIPTION')}</Text>
      </View>
      <StepIndicator
        labels={steps.map(({ title }) => title)}
        current={current}
        onPress={setCurrent}
      />
      <Card style={styles.step}>
        <View style={styles.head}>
          <Text variant="item">{`${t('STEP')} ${currentStep.step}`}</Text>
          <Chip
            text={currentStep.status}
            background={currentStep.cardColor}
            color={currentStep.cardTextColor}
          />
        </View>
        <View style={styles.middle}>
          {hasPicture && (
            <View style={styles.picture}>
              <Ranch
                viewBox={stepViewBoxes[current]}
                width={PICTURE_SIZE}
                height={PICTURE_SIZE}
                aria-hidden
              />
            </View>
          )}
          <Text variant="title">{currentStep.title}</Text>
          <Text color={themeColors.quiet} style={styles.centred}>
            {currentStep.description}
          </Text>
          <View>
            <Chip text={currentStep.badgeText} background={themeColors.ground} />
          </View>
        </View>
        {current === LOCATIONS && (
          <Button label={currentStep.buttonText} onPress={() => openRoute('AddNewPasture')} />
        )}
        {current === CATTLE && (
          <Button label={currentStep.buttonText} onPress={() => openRoute('AddAnimal')} />
        )}
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  words: { gap: spacing.xs },
  step: { flexGrow: 1, gap: spacing.m, padding: spacing.l },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  middle: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: spacing.s },
  picture: { overflow: 'hidden', borderRadius: cornerRadius.full },
  centred: { textAlign: 'center' },
});
