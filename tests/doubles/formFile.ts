import type { AppendFile } from '../../src/platform/formFile';

/** The file's address stands for its content. */
export const appendFile: AppendFile = async (form, part, { url, name, type }) =>
  form.append(part, new Blob([url], { type }), name);
