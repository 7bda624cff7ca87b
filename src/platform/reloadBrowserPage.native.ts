/** Does nothing on phones, because phones keep the app itself. */
export const reloadBrowserPage = (): void => {};
