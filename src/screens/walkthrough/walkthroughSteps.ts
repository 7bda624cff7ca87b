import type { TranslationKey } from '@/localization/translationKey';
import type { SampleScreenName } from './screensWithSampleData';

export interface WalkthroughStep {
  sample: SampleScreenName;
  /**
   * Whether the explanation is above or below the highlighted button. Without it, the explanation
   * is in the middle of the screen.
   */
  place?: 'above' | 'below';
  /** How long the sample screen is visible before the explanation appears, in milliseconds. */
  delay: number;
  title: TranslationKey;
  description?: TranslationKey;
}

/**
 * Steps of the guided tour for new users, from the dashboard to recording an animal's first
 * activity.
 */
export const walkthroughSteps: readonly WalkthroughStep[] = [
  {
    sample: 'dashboard',
    place: 'above',
    delay: 1000,
    title: 'WELCOME_TO_APP',
    description: 'CLICK_THE_CATTLE_BUTTON_HERE_TO_SEE_THE_ANIMALS_LIST',
  },
  {
    sample: 'noCattle',
    place: 'above',
    delay: 1000,
    title: 'CLICK_THE_ADD_BUTTON_BELOW_TO_ADD_A_NEW_ANIMAL',
    description: 'ONCE_ADDED_THE_ANIMAL_WILL_START_APPEARING_IN_THE_LIST',
  },
  {
    sample: 'addAnimal',
    delay: 1000,
    title: 'FILL_ALL_THE_REQUIRED_FIELDS_MARKED_WITH_*_TO_ADD_A_NEW_ANIMAL_SUCCESSFULLY',
    description: 'YOU_CAN_ADD_DETAILS_OF_THE_ANIMAL_BY_CLICKING_ON_THE_ADD_DETAILS_BUTTON',
  },
  {
    sample: 'cattle',
    place: 'below',
    delay: 1000,
    title: 'HERE_IS_THE_NEW_ANIMAL_YOU_JUST_ADDED',
    description: 'CLICK_ON_THIS_CARD_TO_PERFORM_ANY_ACTIVITY_ON_THIS_ANIMAL',
  },
  {
    sample: 'toActivities',
    place: 'above',
    delay: 1000,
    title: 'CLICK_ON_ACTIVITIES_TO_PERFORM_A_NEW_ACTIVITY_ON_THE_ANIMALS',
  },
  {
    sample: 'activities',
    place: 'below',
    delay: 1000,
    title: 'PASTURE_MOVEMENT',
    description: 'CLICK_ON_THIS_ACTIVITY_TO_GO_TO_THE_ACTIVITY_DETAILS',
  },
  {
    sample: 'movement',
    delay: 500,
    title: 'FIL_ALL_THE_REQUIRED_FIELDS_MARKED_WITH_*_TO_PERFORM_THIS_ACTIVITY_SUCCESSFULLY',
    description: 'ONCE_DONE_CLICK_ON_THE_SAVE_BUTTON',
  },
  {
    sample: 'timeline',
    place: 'below',
    delay: 1500,
    title:
      'THE_ACTIVITY_IS_NOW_AVAILABLE_IN_THE_RANCH_TIMELINE_WITH_ALL_THE_DETAILS_YOU_FILLED_IN_BEFORE',
    description: 'YOU_CAN_REFER_TO_THIS_ACTIVITY_ANYTIME_LATER_AS_WELL',
  },
];
