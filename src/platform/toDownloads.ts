import type { File } from 'expo-file-system';

/** Puts a copy where people look for what they have downloaded, if the phone has such a place. */
export type ToDownloads = (file: File) => Promise<void>;

/** An iPhone's viewer hands the file on to wherever its owner wants it. */
export const toDownloads: ToDownloads = async () => {};
