import { type ReactNode, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Animated,
  Easing,
  type GestureResponderEvent,
  Pressable,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { SafeAreaInsetsContext, SafeAreaView } from 'react-native-safe-area-context';
import { useTranslate } from '@/localization/i18n';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import { KeyboardAvoider, KeyboardAvoiderScrollView } from '@/platform/keyboard';
import { supportsNativeDriver } from '@/platform/nativeDriver';
import { Overlay } from '@/platform/overlay';
import { titleCase } from '../capitalization';
import { durationUnlessReducedMotion } from '../durationUnlessReducedMotion';
import { useIgnoreSecondTap } from '../hooks/useIgnoreSecondTap';
import { useScreenFocused } from '../hooks/useScreenFocused';
import { IconButton } from '../IconButton';
import { Text } from '../Text';
import { cornerRadius, shadowStyles, size, spacing, themeColors } from '../theme';
import { ParentSheetContext, runNext, useSheetQueue } from './sheetQueue';

/** Duration of the opening animation. Sheets close faster than they open. */
const OPEN_MS = 280;
const CLOSE_MS = 150;
/** Distance in points by which the user has to pull a sheet down to close it. */
const MIN_SWIPE = 60;
/**
 * Edges of the screen at which a phone's status bar, camera or navigation bar would cover a sheet. A
 * sheet reaches the top edge while the phone's keyboard is open.
 */
const UNCOVERED_EDGES = ['top', 'left', 'right'] as const;

export interface SheetProps {
  open: boolean;
  /**
   * Called when the user presses a button or the backdrop, swipes the drag bar down, or goes back.
   * Escape counts as going back.
   */
  onClose: (by: 'button' | 'backdrop' | 'swipe' | 'back') => void;
}

export interface SheetFrameProps extends SheetProps {
  /** The title of the sheet. A sheet with a title also has a close button. */
  title?: string;
  /** A picture before the title, such as the icon of an activity. */
  picture?: ReactNode;
  /** Content above the title, which doesn't scroll. */
  top?: ReactNode;
  /** Name of a sheet without a title, for screen readers. */
  label?: string;
  /**
   * Height of a sheet whose content scrolls by itself. All other sheets are as high as their
   * content.
   */
  height?: number;
  /** Content at the bottom of the sheet, such as buttons, which doesn't scroll. */
  footer?: ReactNode;
  testID?: string;
  children: ReactNode;
}

/**
 * The frame of all sheets, with the opening and closing animation. The content is unmounted after
 * the sheet has closed.
 */
export function SheetFrame({ open, ...props }: SheetFrameProps) {
  const parentSheet = useContext(ParentSheetContext);
  // If a notification opens another screen, Android hides the sheets of this one. They would keep
  // the sheets of the new screen waiting, so they close until the user returns.
  const isScreenVisible = useScreenFocused();
  // A sheet that was opened inside of another sheet closes together with it.
  const shouldOpen = open && isScreenVisible && parentSheet?.open !== false;
  const [state, setState] = useState<'closed' | 'open' | 'closing'>('closed');
  if (state === 'open' && !shouldOpen) setState('closing');
  // A sheet that is opened again while it is closing finishes closing first. This effect opens the
  // sheet after React has unmounted the closed one.
  useEffect(() => {
    if (state === 'closed' && shouldOpen) setState('open');
  }, [state, shouldOpen]);
  return (
    state !== 'closed' && (
      <MountedSheet {...props} open={state === 'open'} onGone={() => setState('closed')} />
    )
  );
}

function MountedSheet({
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
}: SheetFrameProps & { onGone: () => void }) {
  const t = useTranslate();
  const window = useWindowDimensions();
  const dialog = window.width >= 700;
  // The sheet continues behind a navigation bar at the bottom of the screen, its content doesn't.
  const navigationBar = useContext(SafeAreaInsetsContext)?.bottom ?? 0;
  const navigationBarSpace = dialog ? 0 : Math.max(0, navigationBar - spacing.xs);
  const { queueEntry, canShow, canClose } = useSheetQueue();
  const closeByBackdrop = useIgnoreSecondTap(() => onClose('backdrop'));
  const [closed, setClosed] = useState(false);
  const [progress] = useState(() => new Animated.Value(0));
  const [drag] = useState(() => new Animated.Value(0));
  const dragStart = useRef(0);
  const [sheetHeight, setSheetHeight] = useState(window.height);
  const [footerHeight, setFooterHeight] = useState(0);
  // On a phone that is held sideways, a sheet with its buttons doesn't fit above the phone's keyboard.
  const hiddenFooterHeight = useIsPhoneHeldSideways() && footer ? footerHeight : 0;

  const finishClosing = () => {
    onGone();
    runNext(queueEntry);
  };
  const closeBeforeShown = useEffectEvent(finishClosing);

  useEffect(() => {
    if (!canShow) {
      if (!open) closeBeforeShown();
      return;
    }
    const move = Animated.timing(progress, {
      toValue: open ? 1 : 0,
      duration: durationUnlessReducedMotion(open ? OPEN_MS : CLOSE_MS),
      easing: open ? Easing.out(Easing.cubic) : Easing.in(Easing.quad),
      useNativeDriver: supportsNativeDriver,
    });
    if (!open) drag.stopAnimation();
    move.start(({ finished }) => finished && !open && setClosed(true));
    return () => move.stop();
  }, [open, canShow, progress, drag]);

  const moveBack = () =>
    Animated.spring(drag, { toValue: 0, useNativeDriver: supportsNativeDriver }).start();
  const release = ({ nativeEvent }: GestureResponderEvent) => {
    moveBack();
    if (nativeEvent.pageY - dragStart.current > MIN_SWIPE) onClose('swipe');
  };

  const from = dialog ? spacing.xxl : sheetHeight;
  return (
    <Overlay
      visible={canShow && !(closed && canClose)}
      closing={!open}
      onClosed={finishClosing}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      onBack={() => onClose('back')}
      aria-label={label}
      testID={testID}
    >
      <ParentSheetContext value={{ queueEntry, open }}>
        <SafeAreaView edges={UNCOVERED_EDGES} style={[styles.fill, !open && styles.leaving]}>
          <KeyboardAvoider
            heightBehindKeyboard={navigationBarSpace + hiddenFooterHeight}
            style={[styles.stage, dialog && styles.centred]}
          >
            <Animated.View
              onLayout={({ nativeEvent }) => setSheetHeight(nativeEvent.layout.height)}
              style={[
                styles.sheet,
                dialog && [styles.dialog, { opacity: progress }],
                {
                  paddingBottom: spacing.l + navigationBarSpace,
                  height: height && height + navigationBarSpace,
                  maxHeight: window.height * 0.9,
                },
                {
                  transform: [
                    {
                      translateY: Animated.add(
                        drag,
                        progress.interpolate({ inputRange: [0, 1], outputRange: [from, 0] }),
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
                onResponderTerminate={moveBack}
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
                <KeyboardAvoiderScrollView
                  bounces={false}
                  keyboardShouldPersistTaps="handled"
                  style={styles.content}
                  contentContainerStyle={styles.sides}
                >
                  {children}
                </KeyboardAvoiderScrollView>
              )}
              {footer && (
                <View
                  onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
                  style={styles.footer}
                >
                  {footer}
                </View>
              )}
            </Animated.View>
          </KeyboardAvoider>
          <Animated.View style={[styles.backdrop, { opacity: progress }]}>
            <Pressable style={styles.fill} aria-hidden tabIndex={-1} onPress={closeByBackdrop} />
          </Animated.View>
        </SafeAreaView>
      </ParentSheetContext>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  stage: {
    zIndex: 1,
    flex: 1,
    justifyContent: 'flex-end',
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  centred: { justifyContent: 'center' },
  // Ignores taps while the sheet is closing, because a second tap on its Save button would save
  // twice.
  leaving: { pointerEvents: 'none' },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: themeColors.backdrop },
  fill: { flex: 1 },
  sheet: {
    flexShrink: 1,
    width: '100%',
    paddingHorizontal: spacing.edge,
    borderTopLeftRadius: cornerRadius.sheet,
    borderTopRightRadius: cornerRadius.sheet,
    backgroundColor: themeColors.page,
    ...shadowStyles.sheet,
  },
  dialog: { maxWidth: size.column, borderRadius: cornerRadius.sheet },
  grip: {
    alignItems: 'center',
    paddingTop: spacing.m,
    paddingBottom: spacing.l,
    // A mouse that drags the sheet would otherwise select text, and the browser would end the drag.
    userSelect: 'none',
  },
  bar: { width: 46, height: 5, borderRadius: cornerRadius.full, backgroundColor: themeColors.grip },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.s,
    minHeight: size.touch,
    marginBottom: spacing.xs,
    // Moves the close button to the right, so that its cross is aligned with the edge of the fields
    // below.
    marginRight: -11,
  },
  title: { flex: 1 },
  content: { flexGrow: 0, marginHorizontal: -spacing.edge },
  // Leaves space for the label of the sheet's first field, because labels lie on the border of
  // their field.
  sides: { paddingHorizontal: spacing.edge, paddingTop: spacing.m, paddingBottom: spacing.l },
  footer: {
    marginHorizontal: -spacing.edge,
    paddingHorizontal: spacing.edge,
    paddingTop: spacing.m,
    borderTopWidth: 1,
    borderTopColor: themeColors.line,
  },
});
