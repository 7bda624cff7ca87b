import { type ReactNode, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Animated,
  Easing,
  type GestureResponderEvent,
  Pressable,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useTranslate } from '@/localization/i18n';
import { KeyboardAvoider } from '@/platform/keyboard';
import { supportsNativeDriver } from '@/platform/nativeDriver';
import { Overlay } from '@/platform/overlay';
import { animationDuration } from '../animationDuration';
import { IconButton } from '../IconButton';
import { Text } from '../Text';
import { radius, shadow, size, space, tone } from '../theme';
import { titleCase } from '../titleCase';
import { ParentSheetContext, useSheetQueue } from './sheetQueue';

/** A finger never waits for a sheet, nor hits one that still moves. */
const OPEN_MS = 280;
const CLOSE_MS = 150;
const SWIPED = 60;

export interface SheetProps {
  open: boolean;
  /** Asked for by the close button, the backdrop, a swipe on the drag bar, Escape or the back button. */
  onClose: (by: 'button' | 'backdrop' | 'swipe' | 'back') => void;
}

export interface FrameProps extends SheetProps {
  /** Stands beside a cross that closes the sheet. */
  title?: string;
  /** Before the title: the tile of an activity. */
  picture?: ReactNode;
  /** Above the title; it stays when the content scrolls. */
  top?: ReactNode;
  /** Names a sheet without `title` for screen readers. */
  label?: string;
  /** For content that scrolls; every other sheet is as high as its content. */
  height?: number;
  /** Stays at the foot, below what scrolls. */
  footer?: ReactNode;
  testID?: string;
  children: ReactNode;
}

/** The frame of every sheet: it comes, stands there and goes. */
export function SheetFrame({ open, ...props }: FrameProps) {
  const around = useContext(ParentSheetContext);
  // What stands in a sheet goes with it.
  const wanted = open && around?.open !== false;
  const [present, setPresent] = useState(wanted);
  if (wanted && !present) setPresent(true);
  return present && <Present {...props} open={wanted} onGone={() => setPresent(false)} />;
}

function Present({
  open,
  onClose,
  title,
  picture,
  top,
  label = title,
  height,
  footer,
  onGone,
  testID,
  children,
}: FrameProps & { onGone: () => void }) {
  const t = useTranslate();
  const window = useWindowDimensions();
  const dialog = window.width >= 700;
  const { turn, shown, mayGo } = useSheetQueue();
  const [closed, setClosed] = useState(false);
  const [place] = useState(() => new Animated.Value(0));
  const [drag] = useState(() => new Animated.Value(0));
  const dragStart = useRef(0);
  const [tall, setTall] = useState(window.height);

  const gone = () => {
    const { next } = turn;
    turn.next = undefined;
    setClosed(false);
    onGone();
    next?.();
  };
  const neverCame = useEffectEvent(gone);

  useEffect(() => {
    if (!shown) {
      if (!open) neverCame();
      return;
    }
    const move = Animated.timing(place, {
      toValue: open ? 1 : 0,
      duration: animationDuration(open ? OPEN_MS : CLOSE_MS),
      easing: open ? Easing.out(Easing.cubic) : Easing.in(Easing.quad),
      useNativeDriver: supportsNativeDriver,
    });
    if (!open) drag.stopAnimation();
    move.start(({ finished }) => finished && !open && setClosed(true));
    return () => move.stop();
  }, [open, shown, place, drag]);

  const release = ({ nativeEvent }: GestureResponderEvent) => {
    Animated.spring(drag, { toValue: 0, useNativeDriver: supportsNativeDriver }).start();
    if (nativeEvent.pageY - dragStart.current > SWIPED) onClose('swipe');
  };

  const from = dialog ? space.xxl : tall;
  return (
    <Overlay
      visible={shown && !(closed && mayGo)}
      closing={!open}
      onClosed={gone}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      onBack={() => onClose('back')}
      aria-label={label}
      testID={testID}
    >
      <ParentSheetContext value={{ turn, open }}>
        <KeyboardAvoider style={[styles.stage, dialog && styles.centred, !open && styles.leaving]}>
          <Animated.View
            onLayout={({ nativeEvent }) => setTall(nativeEvent.layout.height)}
            style={[
              styles.sheet,
              dialog && [styles.dialog, { opacity: place }],
              { height, maxHeight: window.height * 0.9 },
              {
                transform: [
                  {
                    translateY: Animated.add(
                      drag,
                      place.interpolate({ inputRange: [0, 1], outputRange: [from, 0] }),
                    ),
                  },
                ],
              },
            ]}
          >
            <View
              style={styles.grip}
              onStartShouldSetResponder={() => true}
              onResponderGrant={({ nativeEvent }) => {
                dragStart.current = nativeEvent.pageY;
              }}
              onResponderMove={({ nativeEvent }) =>
                drag.setValue(Math.max(0, nativeEvent.pageY - dragStart.current))
              }
              onResponderRelease={release}
            >
              <View style={styles.bar} />
            </View>
            {top}
            {title !== undefined && (
              <View style={styles.head}>
                {picture}
                <Text variant="title" role="heading" style={styles.title}>
                  {titleCase(title)}
                </Text>
                <IconButton
                  icon="close"
                  iconSize={22}
                  label={t('CLOSE')}
                  onPress={() => onClose('button')}
                />
              </View>
            )}
            {height ? (
              children
            ) : (
              <ScrollView
                bounces={false}
                keyboardShouldPersistTaps="handled"
                style={styles.content}
                contentContainerStyle={styles.sides}
              >
                {children}
              </ScrollView>
            )}
            {footer && <View style={styles.footer}>{footer}</View>}
            <SafeAreaView edges={['bottom']} />
          </Animated.View>
          <Animated.View style={[styles.backdrop, { opacity: place }]}>
            <Pressable
              style={styles.fill}
              aria-hidden
              tabIndex={-1}
              onPress={() => onClose('backdrop')}
            />
          </Animated.View>
        </KeyboardAvoider>
      </ParentSheetContext>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  stage: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  centred: { justifyContent: 'center' },
  // The second press of a quick finger would save once more.
  leaving: { pointerEvents: 'none' },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: tone.backdrop },
  fill: { flex: 1 },
  sheet: {
    zIndex: 1,
    flexShrink: 1,
    width: '100%',
    paddingHorizontal: space.edge,
    paddingBottom: space.l,
    borderTopLeftRadius: radius.sheet,
    borderTopRightRadius: radius.sheet,
    backgroundColor: tone.page,
    ...shadow.sheet,
  },
  dialog: { maxWidth: size.column, borderRadius: radius.sheet },
  grip: { alignItems: 'center', paddingTop: space.m, paddingBottom: space.l },
  bar: { width: 46, height: 5, borderRadius: radius.full, backgroundColor: tone.grip },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: size.touch,
    // The cross, not the space around it, lines up with the fields below.
    marginRight: -11,
  },
  title: { flex: 1 },
  content: { flexGrow: 0, marginHorizontal: -space.edge },
  // The label of a field stands on its upper edge.
  sides: { paddingHorizontal: space.edge, paddingTop: space.m, paddingBottom: space.l },
  footer: {
    marginHorizontal: -space.edge,
    paddingHorizontal: space.edge,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderTopColor: tone.line,
  },
});
