interface FileDownload {
  address: string;
  /** With its ending: "Herd.pdf". */
  name: string;
  headers?: Record<string, string>;
}

/** Fetches a file and hands it to the user. Fails unless the whole file has come. */
export type SaveFile = (download: FileDownload) => Promise<void>;

/** Leaves none of them in the application's own folder. */
export type DeleteSavedFiles = () => Promise<void>;

export const saveFile: SaveFile = async ({ address, name, headers }) => {
  const response = await fetch(address, { headers, cache: 'no-store' });
  if (!response.ok) throw new Error(`The file was answered with ${response.status}`);
  const file = URL.createObjectURL(await response.blob());
  const link = document.createElement('a');
  link.href = file;
  link.download = name;
  link.click();
  // The browser has to have begun to read it.
  setTimeout(() => URL.revokeObjectURL(file), 60_000);
};

/** A browser has put them where the user wanted them. */
export const deleteSavedFiles: DeleteSavedFiles = async () => {};
