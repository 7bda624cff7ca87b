export interface FormFile {
  url: string;
  name: string;
  type: string;
}

/** Adds a file from this device to an upload, as the form field `part`. */
export type AppendFormFile = (form: FormData, part: string, file: FormFile) => Promise<void>;

export const appendFormFile: AppendFormFile = async (form, part, { url, name }) => {
  const content = await fetch(url).then((file) => file.blob());
  form.append(part, content, name);
};
