import { Fragment, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '@/components/Button';
import { Text } from '@/components/Text';
import { cornerRadius, shadowStyles, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { InertWhenHidden } from '@/platform/keyboardNavigation';
import { Overlay } from '@/platform/overlay';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { HighlightedPartCallbackContext, type ViewHandle } from './sampleComponents';
import { screensWithSampleData } from './screensWithSampleData';
import { type WalkthroughStep, walkthroughSteps } from './walkthroughSteps';

const GAP = 20;
/**
 * Minimum height in points for the speech bubble that explains a button. If there is less room, the
 * bubble covers a part of the button.
 */
const MIN_BUBBLE_HEIGHT = 320;

interface Frame {
  top: number;
  left: number;
  width: number;
  height: number;
}

/** Guided tour that new users see once, on screens with sample data. */
export function Walkthrough() {
  const dispatch = useAppDispatch();
  const isFirstLogin = useAppSelector(({ user }) => user.firstLogin);
  const [index, setIndex] = useState(0);
  const end = () => dispatch({ type: 'USER_FIRST_LOGIN', payload: { data: false } });
  const back = () => setIndex(Math.max(0, index - 1));
  const next = () => (index === walkthroughSteps.length - 1 ? end() : setIndex(index + 1));
  const step = walkthroughSteps[index];
  if (!isFirstLogin || !step) return null;
  return (
    <Overlay visible onBack={index === 0 ? end : back} statusBarTranslucent>
      <WalkthroughStepView
        key={index}
        step={step}
        number={index + 1}
        onBack={back}
        onNext={next}
        onSkip={end}
      />
    </Overlay>
  );
}

interface Props {
  step: WalkthroughStep;
  number: number;
  onBack: () => void;
  onNext: () => void;
  onSkip: () => void;
}

function WalkthroughStepView({ step, number, onBack, onNext, onSkip }: Props) {
  const t = useTranslate();
  const window = useWindowDimensions();
  const anchor = useRef<ViewHandle>(null);
  const [ready, setReady] = useState(false);
  const [highlightedFrame, setHighlightedFrame] = useState<Frame>();
  const Sample = screensWithSampleData[step.sample];
  const last = number === walkthroughSteps.length;

  // biome-ignore lint/correctness/useExhaustiveDependencies: rotating the phone moves the highlighted control.
  useEffect(() => {
    const timer = setTimeout(() => {
      if (step.place && anchor.current)
        anchor.current.measureInWindow((left, top, width, height) => {
          setHighlightedFrame({ left, top, width, height });
          setReady(true);
        });
      else setReady(true);
    }, step.delay);
    return () => clearTimeout(timer);
  }, [step, window.width, window.height]);

  const maxOffset = window.height - MIN_BUBBLE_HEIGHT;
  const bubblePosition = !highlightedFrame
    ? styles.middle
    : step.place === 'above'
      ? [styles.above, { bottom: Math.min(window.height - highlightedFrame.top + GAP, maxOffset) }]
      : { top: Math.min(highlightedFrame.top + highlightedFrame.height + GAP, maxOffset) };
  return (
    <View style={styles.all}>
      <InertWhenHidden hidden>
        <HighlightedPartCallbackContext
          value={(view) => {
            anchor.current = view;
          }}
        >
          <Sample />
        </HighlightedPartCallbackContext>
      </InertWhenHidden>
      {ready && (
        <View style={styles.cover}>
          {highlightedFrame ? <ShadeAround {...highlightedFrame} /> : <View style={styles.shade} />}
          <View style={[styles.room, bubblePosition]}>
            <View role="dialog" aria-modal style={styles.bubble}>
              <View style={styles.line}>
                <Text
                  color={themeColors.quiet}
                >{`${t('STEP')} ${number}/${walkthroughSteps.length}`}</Text>
                {!last && <Button look="quiet" label={t('SKIP')} onPress={onSkip} />}
              </View>
              <ScrollView style={styles.texts} contentContainerStyle={{ gap: spacing.s }}>
                <Text variant="item">
                  <TextWithHighlights text={t(step.title)} />
                </Text>
                {step.description && <Text>{t(step.description)}</Text>}
              </ScrollView>
              <View style={styles.line}>
                {number > 1 ? (
                  <Button look="quiet" label={t('PREVIOUS')} onPress={onBack} />
                ) : (
                  <View />
                )}
                <Button look="quiet" label={t(last ? 'FINISH' : 'NEXT')} onPress={onNext} />
              </View>
            </View>
          </View>
        </View>
      )}
    </View>
  );
}

/**
 * Darkens the screen around the highlighted control. One view with a very large shadow would do the
 * same, but Android 8 draws no shadows.
 */
const ShadeAround = ({ top, left, width, height }: Frame) => (
  <>
    <View style={[styles.shade, { height: top }]} />
    <View style={[styles.shade, { top: top + height }]} />
    <View style={[styles.shade, { top, height, width: left }]} />
    <View style={[styles.shade, { top, height, left: left + width }]} />
  </>
);

/**
 * Shows the names of buttons and fields in another colour. In the translations, they are in `<b>`
 * tags.
 */
const TextWithHighlights = ({ text }: { text: string }) =>
  text.split(/(<b>.*?<\/b>)/).map((piece, at) => {
    const plain = piece.replace(/<[^>]*>/g, '');
    const key = `${at} ${plain}`;
    return piece.startsWith('<b>') ? (
      <Text key={key} variant="item" color={themeColors.link}>
        {plain}
      </Text>
    ) : (
      <Fragment key={key}>{plain}</Fragment>
    );
  });

const styles = StyleSheet.create({
  all: { flex: 1, backgroundColor: themeColors.page },
  cover: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  shade: { ...StyleSheet.absoluteFill, backgroundColor: themeColors.backdrop },
  room: {
    position: 'absolute',
    top: spacing.edge,
    bottom: spacing.edge,
    left: spacing.edge,
    right: spacing.edge,
    maxWidth: 480,
  },
  above: { justifyContent: 'flex-end' },
  middle: { justifyContent: 'center' },
  bubble: {
    maxHeight: '100%',
    gap: spacing.s,
    padding: spacing.l,
    borderRadius: cornerRadius.card,
    backgroundColor: themeColors.page,
    ...shadowStyles.floating,
  },
  texts: { flexGrow: 0, flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
