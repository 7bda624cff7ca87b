import { crc32 } from 'node:zlib';

const numbers = (...fields: [value: number, bytes: 2 | 4][]) =>
  Buffer.concat(
    fields.map(([value, bytes]) => {
      const field = Buffer.alloc(bytes);
      field.writeUIntLE(value, 0, bytes);
      return field;
    }),
  );

const LOCAL = 0x04034b50;
const CENTRAL = 0x02014b50;
const END = 0x06054b50;
const VERSION = 20;

/** A zip archive of small texts, stored as they are. */
export const zip = (files: Record<string, string>) => {
  const parts: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const [path, text] of Object.entries(files)) {
    const name = Buffer.from(path);
    const content = Buffer.from(text);
    // Flags, method, time and date stay 0; then checksum, both sizes, length of the name, no extras.
    const shared = numbers(
      [VERSION, 2],
      [0, 2],
      [0, 2],
      [0, 2],
      [0x21, 2],
      [crc32(content), 4],
      [content.length, 4],
      [content.length, 4],
      [name.length, 2],
      [0, 2],
    );
    const place = numbers([0, 2], [0, 2], [0, 2], [0, 4], [offset, 4]);
    const part = Buffer.concat([numbers([LOCAL, 4]), shared, name, content]);
    parts.push(part);
    directory.push(numbers([CENTRAL, 4], [VERSION, 2]), shared, place, name);
    offset += part.length;
  }
  const list = Buffer.concat(directory);
  const count = Object.keys(files).length;
  const end = numbers(
    [END, 4],
    [0, 2],
    [0, 2],
    [count, 2],
    [count, 2],
    [list.length, 4],
    [offset, 4],
    [0, 2],
  );
  return Buffer.concat([...parts, list, end]);
};
