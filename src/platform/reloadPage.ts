/** Reloads the app from the server, which may have a newer version. */
export const reloadPage = (): void => location.reload();
