import type { AppendFormFile } from '../../src/platform/appendFormFile';

/** The file's address stands for its content. */
export const appendFormFile: AppendFormFile = async (form, part, { url, name, type }) =>
  form.append(part, new Blob([url], { type }), name);
