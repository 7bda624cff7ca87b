import { useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { ONBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { getOnBoarding } from '@/services/analytics/trackEvent';
import { useAppDispatch } from '@/store/store';
import Activities from '../../../assets/onboarding/activities.svg';
import Insights from '../../../assets/onboarding/insights.svg';
import Offline from '../../../assets/onboarding/offline.svg';
import Ranch from '../../../assets/onboarding/ranch.svg';
import { useSignInNavigation } from './signInNavigation';

const { first_page, second_page, all_page } =
  ONBOARDING_EVENT_INFO.onboarding_screens_skip_first.eventDescription;

interface Slide {
  Picture: typeof Ranch;
  title: TranslationKey;
  subTitle: TranslationKey;
  /** Text of the analytics event that is sent if the user leaves the introduction on this slide. */
  analyticsText: string;
}

const slides: Slide[] = [
  {
    Picture: Ranch,
    title: 'RANCH_ON_YOUR_PHONE',
    subTitle: 'ALL_FARM_RECORDS_IN_ONE_APP',
    analyticsText: first_page,
  },
  {
    Picture: Activities,
    title: 'KEEP_TRACK_OF_YOUR_ACTIVITIES',
    subTitle: 'RECORD_ALL_THE_ACTIVITIES_PERFORM_ON_YOUR_CATTLE_HASSLE_FREE',
    analyticsText: second_page,
  },
  {
    Picture: Offline,
    title: 'NO_INTERNET_NO_PROBLEM',
    subTitle: 'USE_THE_APP_WITHOUT_A_WORRY_OF_INTERNET_CONNECTION',
    analyticsText: all_page,
  },
  {
    Picture: Insights,
    title: 'DATA_DRIVEN_INSIGHTS',
    subTitle: 'VISIT_OUR_WEB_APPLICATION_FOR_REPORTING_FEATURE',
    analyticsText: all_page,
  },
];

/**
 * Slides that introduce the app to new users. They are shown after the installation until a user
 * skips or finishes them.
 */
export function OnBoardingScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useSignInNavigation();
  const slider = useRef<ScrollViewInstance>(null);
  const [{ width, height }, setPage] = useState({ width: 0, height: 0 });
  const [current, setCurrent] = useState(0);
  const last = current === slides.length - 1;
  useReportTimeOnScreen(ONBOARDING_EVENT_INFO.onboarding_screens_time);

  const leave = () => {
    const { eventName } = ONBOARDING_EVENT_INFO.onboarding_screens_skip_first;
    getOnBoarding({ eventName, eventDescription: slides[current]?.analyticsText ?? all_page });
    dispatch({ type: 'USER_LUNCH_FIRST' });
    navigation.replace('Login');
  };

  return (
    <Screen
      scroll={false}
      footer={
        <Button
          look={last ? 'primary' : 'secondary'}
          label={t(last ? 'CONTINUE' : 'SKIP')}
          onPress={leave}
          style={!last && styles.skip}
        />
      }
    >
      <ScrollView
        ref={slider}
        horizontal
        pagingEnabled
        bounces={false}
        showsHorizontalScrollIndicator={false}
        // Lets users move between the slides with the arrow keys.
        tabIndex={0}
        scrollEventThrottle={32}
        onLayout={({ nativeEvent }) => setPage(nativeEvent.layout)}
        onScroll={({ nativeEvent }) =>
          setCurrent(Math.round(nativeEvent.contentOffset.x / nativeEvent.layoutMeasurement.width))
        }
        style={styles.strip}
      >
        {/* Safari scrolls to a random slide when the slides get their width after they were drawn. */}
        {width > 0 &&
          slides.map(({ Picture, title, subTitle }, index) => (
            <View
              key={title}
              aria-hidden={index !== current}
              style={[styles.slide, { width, height }]}
            >
              <View style={styles.picture}>
                <Picture width="100%" height="100%" />
              </View>
              <Text variant="hero" role="heading" style={[styles.centred, styles.title]}>
                {t(title)}
              </Text>
              <Text variant="lead" style={[styles.centred, styles.text]}>
                {t(subTitle)}
              </Text>
            </View>
          ))}
      </ScrollView>
      <View style={styles.dots}>
        {slides.map(({ title }, index) => (
          <Touchable
            key={title}
            aria-label={t(title)}
            aria-current={index === current}
            onPress={() => slider.current?.scrollTo({ x: index * width })}
            style={styles.target}
          >
            <View style={[styles.dot, index === current && styles.present]} />
          </Touchable>
        ))}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  strip: { flex: 1 },
  slide: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: spacing.edge },
  picture: { width: '100%', maxWidth: 350, flexShrink: 1, aspectRatio: 1, maxHeight: '60%' },
  title: { marginTop: spacing.xl },
  text: { marginTop: spacing.s, maxWidth: 340 },
  centred: { textAlign: 'center' },
  dots: { flexDirection: 'row', justifyContent: 'center' },
  target: {
    minWidth: 28,
    minHeight: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 8, height: 8, borderRadius: cornerRadius.full, backgroundColor: themeColors.edge },
  present: { width: 16, backgroundColor: themeColors.action },
  skip: { backgroundColor: themeColors.page },
});
