/** Does nothing on phones, because phones keep an app's data permanently. */
export const requestPersistentStorage = (): void => {};
