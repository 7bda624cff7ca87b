import { type ReactNode, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { durationUnlessReducedMotion } from '@/components/durationUnlessReducedMotion';
import { supportsNativeDriver } from '@/platform/nativeDriver';
import { SwipeArea } from '@/platform/swipeArea';

/**
 * Distance in points that a finger must move horizontally to start a swipe. Vertical movements
 * scroll the page instead.
 */
const SWIPE_START = 12;
const MIN_SWIPE_LENGTH = 50;
const SLIDE_MS = 200;

interface Props {
  /**
   * Called after a swipe: with 1 to show the next month, week or day, with -1 to show the previous
   * one.
   */
  onStep: (by: 1 | -1) => void;
  /**
   * Identifies the month, week or day that is shown. When it changes after a swipe, the new content
   * slides in.
   */
  page: unknown;
  children: ReactNode;
}

/** Lets users swipe horizontally to the next or previous month, week or day. */
export function SwipePager({ onStep, page, children }: Props) {
  const { width } = useWindowDimensions();
  const [offset] = useState(() => new Animated.Value(0));
  /** True during a swipe. Buttons in the calendar ignore touches then. */
  const [moving, setMoving] = useState(false);
  const startPosition = useRef({ x: 0, y: 0 });
  /** Direction of the last swipe, until the next month, week or day slides in. */
  const swipeDirection = useRef<1 | -1>(undefined);

  const movementOf = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => ({
    x: pageX - startPosition.current.x,
    y: pageY - startPosition.current.y,
  });
  const slideToPosition = () =>
    Animated.timing(offset, {
      toValue: 0,
      duration: durationUnlessReducedMotion(SLIDE_MS),
      useNativeDriver: supportsNativeDriver,
    }).start();

  const slideIn = useEffectEvent(() => {
    if (!swipeDirection.current) return;
    offset.setValue(swipeDirection.current * width);
    swipeDirection.current = undefined;
    slideToPosition();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the content slides in once for each page.
  useLayoutEffect(() => slideIn(), [page]);

  return (
    <SwipeArea>
      <View
        style={styles.frame}
        onStartShouldSetResponderCapture={({ nativeEvent: { pageX, pageY } }) => {
          startPosition.current = { x: pageX, y: pageY };
          return false;
        }}
        onMoveShouldSetResponderCapture={(event) => {
          const { x, y } = movementOf(event);
          return Math.abs(x) > SWIPE_START && Math.abs(x) > 2 * Math.abs(y);
        }}
        onResponderGrant={() => setMoving(true)}
        onResponderMove={(event) => offset.setValue(movementOf(event).x)}
        onResponderRelease={(event) => {
          setMoving(false);
          const { x } = movementOf(event);
          if (Math.abs(x) < MIN_SWIPE_LENGTH) return slideToPosition();
          swipeDirection.current = x < 0 ? 1 : -1;
          onStep(swipeDirection.current);
        }}
        onResponderTerminate={() => {
          setMoving(false);
          slideToPosition();
        }}
        onResponderTerminationRequest={() => false}
      >
        <Animated.View
          style={[
            styles.page,
            { pointerEvents: moving ? 'none' : 'auto', transform: [{ translateX: offset }] },
          ]}
        >
          {children}
        </Animated.View>
      </View>
    </SwipeArea>
  );
}

const styles = StyleSheet.create({
  // Prevents that dragging the calendar with a mouse selects text.
  frame: { flex: 1, overflow: 'hidden', userSelect: 'none' },
  page: { flex: 1 },
});
