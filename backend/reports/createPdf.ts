import { readFileSync } from 'node:fs';
import { setImmediate } from 'node:timers/promises';
import PDFDocument from 'pdfkit';
import type { ReportCell, ReportTable } from './reportTables';

const readFont = (file: string) => readFileSync(require.resolve(file));

/**
 * Fonts for PDF reports: the app's font in regular and bold, and `fallback`, which contains the
 * letters of all languages.
 */
const FONTS = {
  regular: readFont('@expo-google-fonts/rubik/400Regular/Rubik_400Regular.ttf'),
  bold: readFont('@expo-google-fonts/rubik/600SemiBold/Rubik_600SemiBold.ttf'),
  fallback: readFont('@fontsource/unifontex/files/unifontex-latin-400-normal.woff'),
};
type FontWeight = 'regular' | 'bold';

/**
 * The current font of a PDF document. The type declarations of the library PDFKit omit this
 * property.
 */
interface WithCurrentFont {
  _font: { font: { hasGlyphForCodePoint(code: number): boolean } };
}
const fontSupports = (document: PDFKit.PDFDocument, text: string) => {
  const { font } = (document as unknown as WithCurrentFont)._font;
  return [...text].every((letter) => font.hasGlyphForCodePoint(letter.codePointAt(0) ?? 0));
};

/** Matches Hebrew or Arabic text, including the numbers and punctuation marks within the text. */
const RIGHT_TO_LEFT =
  /[\p{sc=Hebrew}\p{sc=Arabic}](?:[^\p{sc=Latin}]*[\p{sc=Hebrew}\p{sc=Arabic}\d])?/gu;

/**
 * Prepares Hebrew and Arabic text for the library PDFKit, which reverses the letters of each word
 * but not the order of the words. Non-breaking spaces join the words, so that PDFKit reverses the
 * whole text. The digits of numbers are reversed in advance, so that numbers are correct
 * afterwards.
 */
const orderForPdfKit = (text: string) =>
  text
    .normalize()
    .replace(RIGHT_TO_LEFT, (words) =>
      words.replaceAll(' ', '\u00a0').replace(/\d+/g, (number) => [...number].reverse().join('')),
    );

const MARGIN = 36;
const ROW_HEIGHT = 16;
const LINE_HEIGHT = 12;
const SPACING = 8;

/**
 * Breaks a text into lines that fit into a table column. Words that are wider than the column are
 * broken too.
 */
function breakIntoLines(document: PDFKit.PDFDocument, text: string, width: number): string[] {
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

/** Maximum width of a table column, as a number of letters. */
const MAX_COLUMN_LETTERS = 40;
/** Extra width that is added to each table column, as a number of letters. */
const COLUMN_SPACING_LETTERS = 3;

/** Calculates the position and width of each table column from the longest text in the column. */
function layOutColumns(table: string[][], width: number) {
  const lengths = (table[0] ?? []).map((_, index) =>
    table.reduce((longest, row) => Math.max(longest, row[index]?.length ?? 0), 0),
  );
  const letterCounts = lengths.map(
    (length) => Math.min(length, MAX_COLUMN_LETTERS) + COLUMN_SPACING_LETTERS,
  );
  const letterWidth = width / letterCounts.reduce((sum, count) => sum + count, 0);
  let left = MARGIN;
  return letterCounts.map((count) => {
    const column = { left, width: count * letterWidth - SPACING };
    left += count * letterWidth;
    return column;
  });
}

/**
 * Returns a promise of the PDF file's content. The promise resolves after `document.end()` was
 * called.
 */
const collectOutput = (document: PDFKit.PDFDocument) =>
  new Promise<Buffer>((resolve, reject) => {
    const parts: Uint8Array[] = [];
    document.on('data', (part) => parts.push(part));
    document.on('end', () => resolve(Buffer.concat(parts)));
    document.on('error', reject);
  });

const formatCell = (cell: ReportCell) =>
  typeof cell === 'number' && !Number.isInteger(cell) ? cell.toFixed(2) : String(cell);

/** Creates a PDF file with one table. The column titles are repeated at the top of each page. */
export const createPdf = async ({ title, origin, rows }: ReportTable): Promise<Buffer> => {
  const document = new PDFDocument({
    size: 'A4',
    layout: 'landscape',
    margin: MARGIN,
    font: '',
    bufferPages: true,
    info: { Title: title },
  });
  const content = collectOutput(document);
  for (const [name, font] of Object.entries(FONTS)) document.registerFont(name, font);
  const bottom = document.page.height - MARGIN;
  const width = document.page.width - 2 * MARGIN;
  const [titles = [], ...table] = rows.map((row) => row.map(formatCell));
  const columns = layOutColumns([titles, ...table], width);
  let top = MARGIN;

  const selectFont = (weight: FontWeight, text: string) => {
    if (!fontSupports(document.font(weight), text)) document.font('fallback');
  };
  const write = (text: string, weight: FontWeight, left: number, options: object) => {
    selectFont(weight, text);
    document.text(orderForPdfKit(text), left, top, options);
  };

  /**
   * Writes a table row to the PDF file. The row is as high as its longest cell needs, and a long
   * row continues on the next page.
   */
  const writeRow = async (row: string[], weight: FontWeight) => {
    const cells = columns.map((column, index) => {
      const lines = (row[index] ?? '').split(/\r?\n/).flatMap((text) => {
        selectFont(weight, text);
        return breakIntoLines(document, text, column.width);
      });
      return { ...column, lines };
    });
    const lineCount = Math.max(...cells.map(({ lines }) => lines.length));
    for (let line = 0; line < lineCount; line += 1) {
      if (top + LINE_HEIGHT > bottom) {
        // Pauses the creation of a long report, so that the server can handle other requests
        // meanwhile.
        await setImmediate();
        document.addPage();
        top = MARGIN;
        await writeRow(titles, 'bold');
      }
      for (const { left, lines } of cells) {
        const text = lines[line];
        if (text) write(text, weight, left, { lineBreak: false });
      }
      top += LINE_HEIGHT;
    }
    top += ROW_HEIGHT - LINE_HEIGHT;
  };

  document.fontSize(16);
  write(title, 'bold', MARGIN, { width, height: 2 * ROW_HEIGHT, ellipsis: true });
  document.fontSize(9);
  top += ROW_HEIGHT + SPACING;
  write(origin, 'regular', MARGIN, { width, height: ROW_HEIGHT, ellipsis: true });
  top += ROW_HEIGHT + SPACING;
  await writeRow(titles, 'bold');
  for (const row of table) await writeRow(row, 'regular');

  const { count: pageCount } = document.bufferedPageRange();
  for (let page = 0; page < pageCount; page += 1) {
    document.switchToPage(page);
    // The bottom margin is removed while the footer is written, because PDFKit would begin a new
    // page for text in the margin.
    document.page.margins.bottom = 0;
    top = bottom + SPACING;
    write(`${page + 1} / ${pageCount}`, 'regular', MARGIN, { width, align: 'right' });
  }
  document.end();
  return content;
};
