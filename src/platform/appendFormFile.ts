export interface FormFile {
  url: string;
  name: string;
  type: string;
}

/** Adds a file of this device to a multipart form. */
export type AppendFormFile = (form: FormData, part: string, file: FormFile) => Promise<void>;

export const appendFormFile: AppendFormFile = async (form, part, { url, name }) => {
  const content = await fetch(url).then((file) => file.blob());
  form.append(part, content, name);
};
