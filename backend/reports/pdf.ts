import { readFileSync } from 'node:fs';
import { setImmediate } from 'node:timers/promises';
import PDFDocument from 'pdfkit';
import type { Cell } from './spreadsheet';

/** The application's own: unlike those that every PDF reader has, it knows more than English letters. */
const FONTS = {
  plain: '@expo-google-fonts/rubik/400Regular/Rubik_400Regular.ttf',
  bold: '@expo-google-fonts/rubik/600SemiBold/Rubik_600SemiBold.ttf',
};

const MARGIN = 36;
const ROW = 16;
const GAP = 8;

const written = (document: PDFKit.PDFDocument) =>
  new Promise<Buffer>((resolve, reject) => {
    const parts: Uint8Array[] = [];
    document.on('data', (part) => parts.push(part));
    document.on('end', () => resolve(Buffer.concat(parts)));
    document.on('error', reject);
  });

/** A PDF of one table, whose first row names the columns at the head of each page. */
export const pdf = async (title: string, [titles = [], ...rows]: Cell[][]): Promise<Buffer> => {
  const document = new PDFDocument({
    size: 'A4',
    layout: 'landscape',
    margin: MARGIN,
    font: '',
    info: { Title: title },
  });
  const content = written(document);
  for (const [name, file] of Object.entries(FONTS)) {
    document.registerFont(name, readFileSync(require.resolve(file)));
  }
  const { width, height } = document.page;
  const column = (width - 2 * MARGIN) / Math.max(titles.length, 1);
  let top = MARGIN;

  const write = (row: Cell[]) => {
    for (const [index, cell] of row.entries()) {
      const box = { width: column - GAP, height: ROW, ellipsis: true };
      document.text(String(cell), MARGIN + index * column, top, box);
    }
    top += ROW;
  };

  document.font('bold').fontSize(16).text(title, MARGIN, top).fontSize(9);
  top += 2 * ROW;
  write(titles);
  for (const row of rows) {
    if (top + ROW > height - MARGIN) {
      // Others need not wait for a big herd.
      await setImmediate();
      document.addPage();
      top = MARGIN;
      document.font('bold');
      write(titles);
    }
    document.font('plain');
    write(row);
  }
  document.end();
  return content;
};
