/** The shop from which this installation came. */
export interface AppStore {
  /** The version that it offers; nothing where it cannot tell. */
  latestVersion(): Promise<string | undefined>;
  /** The application's page there. */
  pageUrl: string;
}

/** A browser always runs the newest version. */
export const appStore: AppStore = { latestVersion: async () => undefined, pageUrl: '' };
