/** Reloads the app from the server, which may have a newer version. */
export const reloadBrowserPage = (): void => location.reload();
