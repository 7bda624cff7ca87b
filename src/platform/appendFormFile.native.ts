import type { AppendFormFile } from './appendFormFile';

export const appendFormFile: AppendFormFile = async (form, part, { url, name, type }) => {
  // React Native uploads the file at the address `uri` when it sends the form.
  form.append(part, { uri: url, name, type } as unknown as Blob);
};
