interface FileDownload {
  address: string;
  /** Name of the downloaded file with its extension, such as "Herd.pdf". */
  name: string;
  headers?: Record<string, string>;
}

/**
 * Downloads a file, such as a PDF report, and saves it for the user. Rejects if the download is
 * incomplete.
 */
export type DownloadFile = (download: FileDownload) => Promise<void>;

/** Deletes all downloaded files from the app's own folder. */
export type DeleteSavedFiles = () => Promise<void>;

export const downloadFile: DownloadFile = async ({ address, name, headers }) => {
  const response = await fetch(address, { headers, cache: 'no-store' });
  if (!response.ok) throw new Error(`The file was answered with ${response.status}`);
  const fileUrl = URL.createObjectURL(await response.blob());
  const link = document.createElement('a');
  link.href = fileUrl;
  link.download = name;
  link.click();
  // Keeps the downloaded file in memory for a minute, because the browser needs time to save it.
  setTimeout(() => URL.revokeObjectURL(fileUrl), 60_000);
};

/** Deletes nothing in browsers, because a browser saves downloads in the user's own folder. */
export const deleteSavedFiles: DeleteSavedFiles = async () => {};
