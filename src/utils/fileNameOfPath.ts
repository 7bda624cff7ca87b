/** Returns the file name of a picture without the folders before it. */
export const getMediaRelativePath = (path: string | null | undefined) =>
  path?.slice(path.lastIndexOf('/') + 1) ?? '';
