import type { AppendFormFile } from '../../src/platform/appendFormFile';

/** Appends a file whose content is its URL. */
export const appendFormFile: AppendFormFile = async (form, part, { url, name, type }) =>
  form.append(part, new Blob([url], { type }), name);
