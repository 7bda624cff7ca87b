import { useRef } from 'react';
import { View, type ViewProps } from 'react-native';
import {
  GestureDetector,
  GestureHandlerRootView,
  usePanGesture,
} from 'react-native-gesture-handler';
import { useIsKeyboardOpen } from '@/platform/keyboard';
import type { TabSwipeView as Shared, SwipeableTabs } from './tabSwipes';

export const TabSwipeView: typeof Shared = ({ tabs, ...props }) =>
  tabs ? <SwipeableView {...tabs} {...props} /> : <View {...props} />;

function SwipeableView({ tabs, index, onPress, ...props }: SwipeableTabs & ViewProps) {
  const startX = useRef(0);
  const gesture = usePanGesture({
    // While the user types, horizontal movements move the cursor.
    enabled: !useIsKeyboardOpen(),
    // Lists and maps react to shorter movements. iOS then ends this gesture.
    activeOffsetX: [-30, 30],
    // A sheet whose content fits doesn't scroll, so vertical movements must end this gesture, too.
    failOffsetY: [-20, 20],
    // At the edge of the screen, iOS's back gesture starts.
    hitSlop: { left: -32 },
    disableReanimated: true,
    onBegin: ({ x }) => {
      startX.current = x;
    },
    onActivate: ({ x }) => {
      const next = x < startX.current ? index + 1 : index - 1;
      if (next >= 0 && next < tabs.length) onPress(next);
    },
  });
  return (
    <GestureHandlerRootView style={{ display: 'contents' }}>
      <GestureDetector gesture={gesture}>
        <View {...props} />
      </GestureDetector>
    </GestureHandlerRootView>
  );
}
