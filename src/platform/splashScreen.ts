/** The picture that stands while the application starts. */
export interface SplashScreen {
  /** Keeps it until `hide`, instead of until the first code runs. */
  keepVisible(): void;
  /** May be called again. */
  hide(): void;
}

/** The page brings its own, see `public/index.html`; it stands under everything and goes once covered. */
export const splashScreen: SplashScreen = {
  keepVisible() {},
  hide: () => document.getElementById('splash')?.remove(),
};
