import { readFileSync } from 'node:fs';
import { setImmediate } from 'node:timers/promises';
import PDFDocument from 'pdfkit';
import type { ReportCell, ReportTable } from './reportTables';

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

/** Breaks a text into lines. A word that is wider than the column is broken, too. */
function linesOf(document: PDFKit.PDFDocument, text: string, width: number): string[] {
  const fits = (line: string) => document.widthOfString(line.trimEnd()) <= width;
  if (fits(text)) return [text];
  const lines = [''];
  for (const word of text.split(/(?<=\s)/)) {
    for (const part of fits(word) ? [word] : word) {
      const line = lines.at(-1) ?? '';
      if (line === '' || fits(line + part)) lines[lines.length - 1] = line + part;
      else lines.push(part);
    }
  }
  return lines;
}

/** In letters: the widest column, and the space between two columns. */
const WIDEST = 40;
const SPACE = 3;

/** Where each column stands: the longer its texts, the wider it is. */
function columnsOf(table: string[][], width: number) {
  const lengths = (table[0] ?? []).map((_, index) =>
    table.reduce((most, row) => Math.max(most, row[index]?.length ?? 0), 0),
  );
  const letters = lengths.map((length) => Math.min(length, WIDEST) + SPACE);
  const letter = width / letters.reduce((sum, count) => sum + count, 0);
  let left = MARGIN;
  return letters.map((count) => {
    const column = { left, width: count * letter - GAP };
    left += count * letter;
    return column;
  });
}

const written = (document: PDFKit.PDFDocument) =>
  new Promise<Buffer>((resolve, reject) => {
    const parts: Uint8Array[] = [];
    document.on('data', (part) => parts.push(part));
    document.on('end', () => resolve(Buffer.concat(parts)));
    document.on('error', reject);
  });

const figure = (cell: ReportCell) =>
  typeof cell === 'number' && !Number.isInteger(cell) ? cell.toFixed(2) : String(cell);

/** A PDF of one table, whose columns are named at the head of each page. */
export const createPdf = async ({ title, origin, rows }: ReportTable): Promise<Buffer> => {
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
  const bottom = document.page.height - MARGIN;
  const width = document.page.width - 2 * MARGIN;
  const [titles = [], ...table] = rows.map((row) => row.map(figure));
  const columns = columnsOf([titles, ...table], width);
  let top = MARGIN;

  const take = (look: Look, text: string) => {
    if (!hasLetters(document.font(look), text)) document.font('any');
  };
  const write = (text: string, look: Look, left: number, box: object) => {
    take(look, text);
    document.text(placed(text), left, top, box);
  };

  /** Each cell takes the lines that it needs; those that have no room stand on the next page. */
  const writeRow = async (row: string[], look: Look) => {
    const cells = columns.map((column, index) => {
      const lines = (row[index] ?? '').split(/\r?\n/).flatMap((text) => {
        take(look, text);
        return linesOf(document, text, column.width);
      });
      return { ...column, lines };
    });
    const count = Math.max(...cells.map(({ lines }) => lines.length));
    for (let line = 0; line < count; line += 1) {
      if (top + LINE > bottom) {
        // Others need not wait for a big herd.
        await setImmediate();
        document.addPage();
        top = MARGIN;
        await writeRow(titles, 'bold');
      }
      for (const { left, lines } of cells) {
        const text = lines[line];
        if (text) write(text, look, left, { lineBreak: false });
      }
      top += LINE;
    }
    top += ROW - LINE;
  };

  document.fontSize(16);
  write(title, 'bold', MARGIN, { width, height: 2 * ROW, ellipsis: true });
  document.fontSize(9);
  top += ROW + GAP;
  write(origin, 'plain', MARGIN, { width, height: ROW, ellipsis: true });
  top += ROW + GAP;
  await writeRow(titles, 'bold');
  for (const row of table) await writeRow(row, 'plain');

  const { count } = document.bufferedPageRange();
  for (let page = 0; page < count; page += 1) {
    document.switchToPage(page);
    // What is written into the margin would begin another page.
    document.page.margins.bottom = 0;
    top = bottom + GAP;
    write(`${page + 1} / ${count}`, 'plain', MARGIN, { width, align: 'right' });
  }
  document.end();
  return content;
};
