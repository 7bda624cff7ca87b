/** From now on tells of every failure that nobody has caught, or has waited for. */
export type OnUncaught = (tell: (failure: unknown) => void) => void;

export const onUncaught: OnUncaught = (tell) => {
  // The browser's own remarks come without an error.
  window.addEventListener('error', ({ error }) => error && tell(error));
  window.addEventListener('unhandledrejection', ({ reason }) => tell(reason));
};
