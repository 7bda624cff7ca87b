import { type ReactNode, useRef, useState } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { duration } from '@/components/motion';
import { nativeDriver } from '@/platform/nativeDriver';

/** A finger that goes up or down scrolls. */
const BEGINS = 12;
const FAR_ENOUGH = 50;
const SLIDE_MS = 200;

interface Props {
  /** Asked for what comes after (1) or before (-1). */
  onStep: (by: 1 | -1) => void;
  children: ReactNode;
}

/** Follows a finger sideways, to the next or the last month, week or day. */
export function Swipe({ onStep, children }: Props) {
  const { width } = useWindowDimensions();
  const [left] = useState(() => new Animated.Value(0));
  const from = useRef({ x: 0, y: 0 });

  const moved = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => ({
    x: pageX - from.current.x,
    y: pageY - from.current.y,
  });
  const settle = () =>
    Animated.timing(left, {
      toValue: 0,
      duration: duration(SLIDE_MS),
      useNativeDriver: nativeDriver,
    }).start();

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
      onResponderMove={(event) => left.setValue(moved(event).x)}
      onResponderRelease={(event) => {
        const { x } = moved(event);
        if (Math.abs(x) > FAR_ENOUGH) {
          onStep(x < 0 ? 1 : -1);
          // What comes enters from the side to which the finger pointed.
          left.setValue(x < 0 ? width : -width);
        }
        settle();
      }}
      onResponderTerminate={settle}
      onResponderTerminationRequest={() => false}
    >
      <Animated.View style={[styles.page, { transform: [{ translateX: left }] }]}>
        {children}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  page: { flex: 1 },
});
