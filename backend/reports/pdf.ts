import { readFileSync } from 'node:fs';
import { setImmediate } from 'node:timers/promises';
import PDFDocument from 'pdfkit';
import type { Cell, Report } from './reports';

const load = (file: string) => readFileSync(require.resolve(file));

/** The application's own, and one that is plain to look at but has the letters of every language. */
const FONTS = {
  plain: load('@expo-google-fonts/rubik/400Regular/Rubik_400Regular.ttf'),
  bold: load('@expo-google-fonts/rubik/600SemiBold/Rubik_600SemiBold.ttf'),
  any: load('@fontsource/unifontex/files/unifontex-latin-400-normal.woff'),
};
type Look = 'plain' | 'bold';

/** The typeface that a document writes with; its declared types keep it to themselves. */
interface Writing {
  _font: { font: { hasGlyphForCodePoint(code: number): boolean } };
}
const hasLetters = (document: PDFKit.PDFDocument, text: string) => {
  const { font } = (document as unknown as Writing)._font;
  return [...text].every((letter) => font.hasGlyphForCodePoint(letter.codePointAt(0) ?? 0));
};

const LEFTWARDS =
  /[\p{sc=Hebrew}\p{sc=Arabic}](?:[^\p{sc=Latin}]*[\p{sc=Hebrew}\p{sc=Arabic}\d])?/gu;

/**
 * Words are placed from left to right, and the letters of some languages within each the other way.
 * What is read that way as a whole has to stand as one word, with its numbers turned round.
 */
const placed = (text: string) =>
  text
    .normalize()
    .replace(LEFTWARDS, (words) =>
      words.replaceAll(' ', '\u00a0').replace(/\d+/g, (number) => [...number].reverse().join('')),
    );

const MARGIN = 36;
const ROW = 16;
const LINE = 12;
const GAP = 8;

const written = (document: PDFKit.PDFDocument) =>
  new Promise<Buffer>((resolve, reject) => {
    const parts: Uint8Array[] = [];
    document.on('data', (part) => parts.push(part));
    document.on('end', () => resolve(Buffer.concat(parts)));
    document.on('error', reject);
  });

const figure = (cell: Cell) =>
  typeof cell === 'number' && !Number.isInteger(cell) ? cell.toFixed(2) : String(cell);

/** A PDF of one table, whose columns are named at the head of each page. */
export const pdf = async ({
  title,
  origin,
  rows: [titles = [], ...rows],
}: Report): Promise<Buffer> => {
  const document = new PDFDocument({
    size: 'A4',
    layout: 'landscape',
    margin: MARGIN,
    font: '',
    bufferPages: true,
    info: { Title: title },
  });
  const content = written(document);
  for (const [name, font] of Object.entries(FONTS)) document.registerFont(name, font);
  const { width, height } = document.page;
  const column = (width - 2 * MARGIN) / Math.max(titles.length, 1);
  let top = MARGIN;

  const write = (row: Cell[], look: Look, box: object = { width: column - GAP, height: ROW }) => {
    for (const [index, cell] of row.entries()) {
      const text = placed(figure(cell));
      if (!hasLetters(document.font(look), text)) document.font('any');
      document.text(text, MARGIN + index * column, top, { ...box, ellipsis: true });
    }
    top += ROW;
  };

  /** Long titles take two lines. */
  const head = () => {
    write(titles, 'bold', { width: column - GAP, height: 2 * LINE });
    top += LINE;
  };

  document.fontSize(16);
  write([title], 'bold', { width: width - 2 * MARGIN, height: 2 * ROW });
  document.fontSize(9);
  top += GAP;
  write([origin], 'plain', { width: width - 2 * MARGIN, height: ROW });
  top += GAP;
  head();
  for (const row of rows) {
    if (top + ROW > height - MARGIN) {
      // Others need not wait for a big herd.
      await setImmediate();
      document.addPage();
      top = MARGIN;
      head();
    }
    write(row, 'plain');
  }
  const { count } = document.bufferedPageRange();
  for (let page = 0; page < count; page += 1) {
    document.switchToPage(page);
    // What is written into the margin would begin another page.
    document.page.margins.bottom = 0;
    top = height - MARGIN + GAP;
    write([`${page + 1} / ${count}`], 'plain', { width: width - 2 * MARGIN, align: 'right' });
  }
  document.end();
  return content;
};
