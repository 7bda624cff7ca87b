import { type ReactNode, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { animationDuration } from '@/components/animationDuration';
import { supportsNativeDriver } from '@/platform/nativeDriver';

/** A finger that goes up or down scrolls. */
const BEGINS = 12;
const FAR_ENOUGH = 50;
const SLIDE_MS = 200;

interface Props {
  /** Asked for what comes after (1) or before (-1). */
  onStep: (by: 1 | -1) => void;
  /** What is shown: as soon as it changes, it comes in from the side. */
  page: unknown;
  children: ReactNode;
}

/** Follows a finger sideways, to the next or the last month, week or day. */
export function SwipePager({ onStep, page, children }: Props) {
  const { width } = useWindowDimensions();
  const [left] = useState(() => new Animated.Value(0));
  /** What lies under the finger moves with it; letting go must not press it. */
  const [moving, setMoving] = useState(false);
  const from = useRef({ x: 0, y: 0 });
  /** Where the finger has asked to go. */
  const wanted = useRef<1 | -1>(undefined);

  const moved = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => ({
    x: pageX - from.current.x,
    y: pageY - from.current.y,
  });
  const settle = () =>
    Animated.timing(left, {
      toValue: 0,
      duration: animationDuration(SLIDE_MS),
      useNativeDriver: supportsNativeDriver,
    }).start();

  const enter = useEffectEvent(() => {
    if (!wanted.current) return;
    left.setValue(wanted.current * width);
    wanted.current = undefined;
    settle();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it enters once for each page.
  useLayoutEffect(() => enter(), [page]);

  return (
    <View
      style={styles.frame}
      onStartShouldSetResponderCapture={({ nativeEvent: { pageX, pageY } }) => {
        from.current = { x: pageX, y: pageY };
        return false;
      }}
      onMoveShouldSetResponderCapture={(event) => {
        const { x, y } = moved(event);
        return Math.abs(x) > BEGINS && Math.abs(x) > 2 * Math.abs(y);
      }}
      onResponderGrant={() => setMoving(true)}
      onResponderMove={(event) => left.setValue(moved(event).x)}
      onResponderRelease={(event) => {
        setMoving(false);
        const { x } = moved(event);
        if (Math.abs(x) < FAR_ENOUGH) return settle();
        wanted.current = x < 0 ? 1 : -1;
        onStep(wanted.current);
      }}
      onResponderTerminate={() => {
        setMoving(false);
        settle();
      }}
      onResponderTerminationRequest={() => false}
    >
      <Animated.View
        style={[
          styles.page,
          { pointerEvents: moving ? 'none' : 'auto', transform: [{ translateX: left }] },
        ]}
      >
        {children}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  // A mouse that drags would select the names of the hours.
  frame: { flex: 1, overflow: 'hidden', userSelect: 'none' },
  page: { flex: 1 },
});
