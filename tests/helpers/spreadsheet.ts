import { strFromU8, unzipSync } from 'fflate';

/** What is read in a spreadsheet, row by row, without empty cells; a figure as its format writes it. */
export const readCells = (file: Uint8Array): string[][] => {
  const files = unzipSync(file);
  const found = (name: string, pattern: RegExp) => [
    ...strFromU8(files[name] ?? new Uint8Array()).matchAll(pattern),
  ];
  const words = found('xl/sharedStrings.xml', /<t[^>]*>([^<]*)/g).map(([, word = '']) => word);
  const formats = new Map(
    found('xl/styles.xml', /<numFmt numFmtId="(\d+)" formatCode="([^"]*)"/g).map(([, id, code]) => [
      id,
      code,
    ]),
  );
  const [[styles = ''] = []] = found('xl/styles.xml', /<cellXfs.*<\/cellXfs>/gs);
  const formatOf = [...styles.matchAll(/<xf [^>]*>/g)].map(([style]) =>
    formats.get(/numFmtId="(\d+)"/.exec(style)?.[1]),
  );
  return found('xl/worksheets/sheet1.xml', /<row[^>]*?(?:\/>|>(.*?)<\/row>)/g).map(([, row = '']) =>
    [...row.matchAll(/<c([^>]*)><v>([^<]*)/g)].map(([, kind = '', value = '']) => {
      if (kind.includes('t="s"')) return words[Number(value)] ?? '';
      const format = formatOf[Number(/ s="(\d+)"/.exec(kind)?.[1] ?? 0)];
      return format === '0.00' ? Number(value).toFixed(2) : value;
    }),
  );
};
