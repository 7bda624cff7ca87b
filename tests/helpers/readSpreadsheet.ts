import { strFromU8, unzipSync } from 'fflate';

/**
 * Returns the text of all non-empty cells of an .xlsx file, row by row, with numbers as displayed.
 */
export const readSpreadsheetCells = (file: Uint8Array): string[][] => {
  const files = unzipSync(file);
  const findAll = (name: string, pattern: RegExp) => [
    ...strFromU8(files[name] ?? new Uint8Array()).matchAll(pattern),
  ];
  const sharedStrings = findAll('xl/sharedStrings.xml', /<t[^>]*>([^<]*)/g).map(
    ([, text = '']) => text,
  );
  const formats = new Map(
    findAll('xl/styles.xml', /<numFmt numFmtId="(\d+)" formatCode="([^"]*)"/g).map(
      ([, id, code]) => [id, code],
    ),
  );
  const [[styles = ''] = []] = findAll('xl/styles.xml', /<cellXfs.*<\/cellXfs>/gs);
  const cellFormats = [...styles.matchAll(/<xf [^>]*>/g)].map(([style]) =>
    formats.get(/numFmtId="(\d+)"/.exec(style)?.[1]),
  );
  return findAll('xl/worksheets/sheet1.xml', /<row[^>]*?(?:\/>|>(.*?)<\/row>)/g).map(
    ([, row = '']) =>
      [...row.matchAll(/<c([^>]*)><v>([^<]*)/g)].map(([, attributes = '', value = '']) => {
        if (attributes.includes('t="s"')) return sharedStrings[Number(value)] ?? '';
        const format = cellFormats[Number(/ s="(\d+)"/.exec(attributes)?.[1] ?? 0)];
        return format === '0.00' ? Number(value).toFixed(2) : value;
      }),
  );
};
