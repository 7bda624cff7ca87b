import type { AppendFormFile } from '../../src/platform/appendFormFile';

/**
 * Replaces the app's function that adds a file to an upload. The content of the added file is only
 * the file's URL.
 */
export const appendFormFile: AppendFormFile = async (form, part, { url, name, type }) =>
  form.append(part, new Blob([url], { type }), name);
