import { StatusBar } from 'expo-status-bar';
import { createContext, type ReactNode, type Ref, useContext, useState } from 'react';
import {
  type ScrollViewInstance,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { KeyboardScrollView, StickyKeyboardFooter } from '@/platform/keyboard';
import { TabSwipeView } from '@/platform/tabSwipes';
import { BannerContext } from './Banner';
import { useScreenFocused } from './hooks/useScreenFocused';
import { LoadingScreen } from './LoadingOverlay';
import { Tabs, type TabsProps } from './Tabs';
import { size, spacing, themeColors } from './theme';

interface Props {
  header?: ReactNode;
  /** Tabs below the header. iPhone users can also swipe between them. */
  tabs?: TabsProps;
  /** Content that is fixed at the bottom of the screen, such as the buttons of a form. */
  footer?: ReactNode;
  /** A toast between the content and the footer of the screen, so that it covers neither. */
  toast?: ReactNode;
  /**
   * Buttons for the selected rows of a list. A toast appears above these buttons and doesn't move
   * them.
   */
  bottomBar?: ReactNode;
  children: ReactNode;
  /** Covers the screen with a spinner. If this is a string, it is shown below the spinner. */
  loading?: boolean | string;
  /**
   * True while the form on the screen is being saved, and afterwards until the screen closes. The
   * content then ignores presses, because further changes of the form would be lost.
   */
  saving?: boolean;
  /**
   * Makes the content scroll. Set this to false for content that scrolls by itself, such as a list.
   */
  scroll?: boolean;
  scrollRef?: Ref<ScrollViewInstance>;
  /** Disables scrolling, for example while the user drags the map on the screen. */
  scrollLocked?: boolean;
  /**
   * Set this to false for the app's menu, which lies behind other screens. Otherwise, an iPhone would
   * not scroll these screens to their top when the user taps the status bar.
   */
  scrollsToTop?: boolean;
  /** Lets lists and charts use more width than forms in a large window. */
  wide?: boolean;
  /**
   * Gives the screen a coloured background, so that white cards stand out. For screens that only
   * show data. `'whole'` also colours the header.
   */
  tinted?: boolean | 'whole';
  style?: StyleProp<ViewStyle>;
}

/**
 * True for screens with a tab bar. The tab bar leaves space for the phone's navigation bar, so
 * these screens don't have to.
 */
export const HasTabBarContext = createContext(false);

/**
 * The frame that every screen uses.
 * `<Screen header={<Header … />} footer={<FormButtons … />}>…fields…</Screen>`
 */
export function Screen({
  header,
  tabs,
  footer,
  toast,
  bottomBar,
  children,
  loading = false,
  saving = false,
  scroll = true,
  scrollRef,
  scrollLocked = false,
  scrollsToTop,
  wide = false,
  tinted = false,
  style,
}: Props) {
  const column = [styles.column, wide && styles.wide];
  const banners = useContext(BannerContext);
  const focused = useScreenFocused();
  const [footerHeight, setFooterHeight] = useState(0);
  return (
    <SafeAreaView
      edges={useContext(HasTabBarContext) ? ['top', 'left', 'right'] : undefined}
      style={[styles.screen, tinted === 'whole' && styles.tinted]}
    >
      <StatusBar style="dark" />
      {header && (
        <View role="banner" style={column}>
          {header}
          {tabs && <Tabs {...tabs} />}
        </View>
      )}
      <TabSwipeView
        role="main"
        tabs={tabs}
        style={[styles.body, tinted !== false && styles.tinted]}
      >
        {scroll ? (
          <KeyboardScrollView
            ref={scrollRef}
            footerHeight={footerHeight}
            // On screens without fields, users can focus the page itself to scroll it with the
            // keyboard.
            tabIndex={tinted ? 0 : undefined}
            scrollEnabled={!scrollLocked}
            scrollsToTop={scrollsToTop}
            keyboardShouldPersistTaps="handled"
            contentContainerStyle={[column, styles.scrollContent, style, saving && styles.locked]}
          >
            {children}
          </KeyboardScrollView>
        ) : (
          <View style={[column, styles.body, style]}>{children}</View>
        )}
        {Boolean((focused && banners) || toast) && (
          <View style={[column, styles.messages]}>
            {focused && banners}
            {toast}
          </View>
        )}
        {bottomBar && <View style={column}>{bottomBar}</View>}
      </TabSwipeView>
      {footer && (
        <StickyKeyboardFooter
          role="contentinfo"
          onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
          style={styles.footer}
        >
          <View style={[column, styles.footerContent]}>{footer}</View>
        </StickyKeyboardFooter>
      )}
      {loading !== false && (
        <LoadingScreen message={typeof loading === 'string' ? loading : undefined} />
      )}
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: themeColors.page },
  body: { flex: 1 },
  tinted: { backgroundColor: themeColors.ground },
  column: { width: '100%', maxWidth: size.column, alignSelf: 'center' },
  wide: { maxWidth: size.page },
  scrollContent: { padding: spacing.edge, gap: spacing.field, flexGrow: 1 },
  locked: { pointerEvents: 'none' },
  footerContent: { paddingHorizontal: spacing.edge },
  messages: { gap: spacing.s, paddingHorizontal: spacing.edge, paddingVertical: spacing.m },
  footer: {
    paddingVertical: spacing.m,
    backgroundColor: themeColors.page,
    borderTopWidth: 1,
    borderTopColor: themeColors.line,
  },
});
