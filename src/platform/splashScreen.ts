/** The splash screen: the image that is visible while the app starts. */
export interface SplashScreen {
  /**
   * Keeps the splash screen visible until `hide` is called. Otherwise it disappears as soon as the
   * app's code runs.
   */
  keepVisible(): void;
  /** Hides the splash screen. Can be called more than once. */
  hide(): void;
}

/**
 * In browsers, the splash screen is an image in `public/index.html`. It lies behind the app and is
 * removed when the app covers it.
 */
export const splashScreen: SplashScreen = {
  keepVisible() {},
  hide: () => document.getElementById('splash')?.remove(),
};
