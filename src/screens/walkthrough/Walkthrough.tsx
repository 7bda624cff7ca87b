import { Fragment, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '@/components/Button';
import { Text } from '@/components/Text';
import { radius, shadow, space, tone } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { InertWhenHidden } from '@/platform/keyboardNavigation';
import { Overlay } from '@/platform/overlay';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { HighlightContext, type ViewHandle } from './sampleParts';
import { sampleScreens } from './sampleScreens';
import { type WalkthroughStep, walkthroughSteps } from './walkthroughSteps';

const GAP = 20;
/** Less height is not enough to read a bubble and to leave it; it then covers some of its part. */
const ROOM = 320;

interface Frame {
  top: number;
  left: number;
  width: number;
  height: number;
}

/** Shows a newcomer around, once; nothing in it touches the ranch. */
export function Walkthrough() {
  const dispatch = useAppDispatch();
  const wanted = useAppSelector(({ user }) => user.firstLogin);
  const [at, setAt] = useState(0);
  const end = () => dispatch({ type: 'USER_FIRST_LOGIN', payload: { data: false } });
  const back = () => setAt(Math.max(0, at - 1));
  const next = () => (at === walkthroughSteps.length - 1 ? end() : setAt(at + 1));
  const step = walkthroughSteps[at];
  if (!wanted || !step) return null;
  return (
    <Overlay visible onBack={at === 0 ? end : back} statusBarTranslucent>
      <Shown key={at} step={step} number={at + 1} onBack={back} onNext={next} onSkip={end} />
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

function Shown({ step, number, onBack, onNext, onSkip }: Props) {
  const t = useTranslate();
  const window = useWindowDimensions();
  const anchor = useRef<ViewHandle>(null);
  const [ready, setReady] = useState(false);
  const [part, setPart] = useState<Frame>();
  const Sample = sampleScreens[step.sample];
  const last = number === walkthroughSteps.length;

  // biome-ignore lint/correctness/useExhaustiveDependencies: turned, the phone shows the part elsewhere.
  useEffect(() => {
    const timer = setTimeout(() => {
      if (step.place && anchor.current)
        anchor.current.measureInWindow((left, top, width, height) => {
          setPart({ left, top, width, height });
          setReady(true);
        });
      else setReady(true);
    }, step.delay);
    return () => clearTimeout(timer);
  }, [step, window.width, window.height]);

  const free = window.height - ROOM;
  const place = !part
    ? styles.middle
    : step.place === 'above'
      ? [styles.above, { bottom: Math.min(window.height - part.top + GAP, free) }]
      : { top: Math.min(part.top + part.height + GAP, free) };
  return (
    <View style={styles.all}>
      <InertWhenHidden hidden>
        <HighlightContext
          value={(view) => {
            anchor.current = view;
          }}
        >
          <Sample />
        </HighlightContext>
      </InertWhenHidden>
      {ready && (
        <View style={styles.cover}>
          {part ? <View style={[styles.part, part]} /> : <View style={styles.shade} />}
          <View style={[styles.room, place]}>
            <View role="dialog" aria-modal style={styles.bubble}>
              <View style={styles.line}>
                <Text
                  color={tone.quiet}
                >{`${t('STEP')} ${number}/${walkthroughSteps.length}`}</Text>
                {!last && <Button look="quiet" label={t('SKIP')} onPress={onSkip} />}
              </View>
              <ScrollView style={styles.texts} contentContainerStyle={{ gap: space.s }}>
                <Text variant="item">
                  <Marked text={t(step.title)} />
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

/** Some texts name a control between marks of their own. */
const Marked = ({ text }: { text: string }) =>
  text.split(/(<b>.*?<\/b>)/).map((piece, at) => {
    const plain = piece.replace(/<[^>]*>/g, '');
    const key = `${at} ${plain}`;
    return piece.startsWith('<b>') ? (
      <Text key={key} variant="item" color={tone.link}>
        {plain}
      </Text>
    ) : (
      <Fragment key={key}>{plain}</Fragment>
    );
  });

const styles = StyleSheet.create({
  all: { flex: 1, backgroundColor: tone.page },
  cover: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  shade: { ...StyleSheet.absoluteFill, backgroundColor: tone.backdrop },
  // Its shadow is what covers the rest.
  part: {
    position: 'absolute',
    borderRadius: radius.field,
    boxShadow: `0 0 0 3000px ${tone.backdrop}`,
  },
  room: {
    position: 'absolute',
    top: space.edge,
    bottom: space.edge,
    left: space.edge,
    right: space.edge,
    maxWidth: 480,
  },
  above: { justifyContent: 'flex-end' },
  middle: { justifyContent: 'center' },
  bubble: {
    maxHeight: '100%',
    gap: space.s,
    padding: space.l,
    borderRadius: radius.card,
    backgroundColor: tone.page,
    ...shadow.floating,
  },
  texts: { flexGrow: 0, flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
