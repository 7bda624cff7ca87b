/** The image that is visible while the app starts. */
export interface SplashScreen {
  /**
   * Keeps the image visible until `hide` is called. Otherwise it disappears as soon as the app's
   * code runs.
   */
  keepVisible(): void;
  /** Hides the image. Can be called more than once. */
  hide(): void;
}

/**
 * In browsers, the image is part of `public/index.html`. It lies behind the app and is removed when
 * the app covers it.
 */
export const splashScreen: SplashScreen = {
  keepVisible() {},
  hide: () => document.getElementById('splash')?.remove(),
};
