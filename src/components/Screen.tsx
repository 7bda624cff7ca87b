import { StatusBar } from 'expo-status-bar';
import { createContext, type ReactNode, type Ref, useContext } from 'react';
import {
  type ScrollViewInstance,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { KeyboardScrollView, StickyKeyboardFooter } from '@/platform/keyboard';
import { BannerContext } from './BannerContext';
import { useScreenFocused } from './hooks/useScreenFocused';
import { LoadingScreen } from './LoadingScreen';
import { size, space, tone } from './theme';

interface Props {
  header?: ReactNode;
  /** Stays at the bottom, within the thumb's reach: the buttons of a form. */
  footer?: ReactNode;
  /** Stands above the footer, beside the button that was pressed, and covers nothing. */
  toast?: ReactNode;
  /** Stands below that, so that no news moves it: what can be done with those chosen in a list. */
  bottomBar?: ReactNode;
  children: ReactNode;
  /** Covers the screen while it waits, with a text if there is one to say. */
  loading?: boolean | string;
  /** Off where the content scrolls by itself, such as a list. */
  scroll?: boolean;
  scrollRef?: Ref<ScrollViewInstance>;
  /** Keeps the page where it is, such as while a finger moves the map on it. */
  scrollLocked?: boolean;
  /** Uses the width of a large window, for lists and figures; forms stay narrow. */
  wide?: boolean;
  /** A ground for white cards, where one reads; where one fills in or chooses the page is white. `whole` takes the header in. */
  tinted?: boolean | 'whole';
  style?: StyleProp<ViewStyle>;
}

/** Tabs keep clear of the system's bar themselves; the screens above them need no room for it. */
export const HasTabBarContext = createContext(false);

/** The frame of every screen. `<Screen header={<Header … />} footer={<FormButtons … />}>…fields…</Screen>` */
export function Screen({
  header,
  footer,
  toast,
  bottomBar: bar,
  children,
  loading = false,
  scroll = true,
  scrollRef,
  scrollLocked: still = false,
  wide = false,
  tinted = false,
  style,
}: Props) {
  const column = [styles.column, wide && styles.wide];
  const notices = useContext(BannerContext);
  const inSight = useScreenFocused();
  return (
    <SafeAreaView
      edges={useContext(HasTabBarContext) ? ['top', 'left', 'right'] : undefined}
      style={[styles.screen, tinted === 'whole' && styles.tinted]}
    >
      <StatusBar style="dark" />
      {header && (
        <View role="banner" style={column}>
          {header}
        </View>
      )}
      <View role="main" style={[styles.body, tinted !== false && styles.tinted]}>
        {scroll ? (
          <KeyboardScrollView
            ref={scrollRef}
            // Where one only reads nothing else takes the keys that scroll.
            tabIndex={tinted ? 0 : undefined}
            scrollEnabled={!still}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={[column, styles.padded, style]}
          >
            {children}
          </KeyboardScrollView>
        ) : (
          <View style={[column, styles.body, style]}>{children}</View>
        )}
        {Boolean((inSight && notices) || toast) && (
          <View style={[column, styles.told]}>
            {inSight && notices}
            {toast}
          </View>
        )}
        {bar && <View style={column}>{bar}</View>}
      </View>
      {footer && (
        <StickyKeyboardFooter role="contentinfo" style={styles.footer}>
          <View style={[column, styles.sides]}>{footer}</View>
        </StickyKeyboardFooter>
      )}
      {loading !== false && (
        <LoadingScreen message={typeof loading === 'string' ? loading : undefined} />
      )}
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: tone.page },
  body: { flex: 1 },
  tinted: { backgroundColor: tone.ground },
  column: { width: '100%', maxWidth: size.column, alignSelf: 'center' },
  wide: { maxWidth: size.page },
  padded: { padding: space.edge, gap: space.field, flexGrow: 1 },
  sides: { paddingHorizontal: space.edge },
  told: { gap: space.s, paddingHorizontal: space.edge, paddingVertical: space.m },
  footer: {
    paddingVertical: space.m,
    backgroundColor: tone.page,
    borderTopWidth: 1,
    borderTopColor: tone.line,
  },
});
