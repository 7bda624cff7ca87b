import { readFileSync } from 'node:fs';
import { create, type Font } from 'fontkit';
import { phoneSetup } from './phoneState';
import { isTextView, type NativeView, type Props } from './viewTree';

export const FONTS = 'node_modules/@expo-google-fonts/rubik';
export const fontFiles: Record<string, string> = {
  'Rubik-Regular': '400Regular/Rubik_400Regular.ttf',
  'Rubik-Medium': '500Medium/Rubik_500Medium.ttf',
  'Rubik-Bold': '700Bold/Rubik_700Bold.ttf',
};
const DEFAULT_FONT = 'Rubik-Regular';
const DEFAULT_FONT_SIZE = 14;
/** Line height of a text without `lineHeight`, as a multiple of its font size. */
const LINE_HEIGHT = 1.185;

/** All lengths are in points and include the text size that the user has chosen. */
interface TextStyle {
  fontFamily: string;
  fontSize: number;
  lineHeight: number;
  letterSpacing: number;
  color: unknown;
  textDecorationLine: unknown;
}

/** Text with one style. */
interface TextRun extends TextStyle {
  text: string;
}

interface TextLine {
  runs: TextRun[];
  /** Width without the spaces at the end. */
  width: number;
  height: number;
}

export interface TextLayout {
  lines: TextLine[];
  width: number;
  height: number;
  /** True if the end of the text is missing, because it has more lines than it may show. */
  isTruncated: boolean;
  /** True if a word is longer than a line, so that it continues on the next line. */
  hasBrokenWord: boolean;
}

const fonts = new Map<string, Font>();
const textWidths = new Map<string, number>();

function getFont(family: string): Font {
  const font = fonts.get(family) ?? create(readFileSync(`${FONTS}/${fontFiles[family]}`));
  if (!('layout' in font)) throw new Error(`${family} is not a single font`);
  fonts.set(family, font);
  return font;
}

function measure(text: string, { fontFamily, fontSize, letterSpacing }: TextStyle): number {
  const key = `${fontFamily} ${text}`;
  let width = textWidths.get(key);
  if (width === undefined) {
    const font = getFont(fontFamily in fontFiles ? fontFamily : DEFAULT_FONT);
    width = font.layout(text).advanceWidth / font.unitsPerEm;
    textWidths.set(key, width);
  }
  return width * fontSize + text.length * letterSpacing;
}

const toNumber = (value: unknown) => (typeof value === 'number' ? value : 0);

function getTextScale({ allowFontScaling, maxFontSizeMultiplier }: Props): number {
  const { textScale } = phoneSetup.screen;
  const maximum = toNumber(maxFontSizeMultiplier);
  if (allowFontScaling === false) return 1;
  return maximum >= 1 ? Math.min(maximum, textScale) : textScale;
}

/** Returns the texts in a view with their styles. A text inherits the style of the text around it. */
function getTextRuns({ props, children }: NativeView, inherited: Props = {}): TextRun[] {
  const own = Object.entries(props).filter(([, value]) => value != null);
  const style = { ...inherited, ...Object.fromEntries(own) };
  const scale = getTextScale(style);
  const fontSize = (toNumber(style.fontSize) || DEFAULT_FONT_SIZE) * scale;
  return children.flatMap((child) =>
    child.name === 'RCTRawText'
      ? {
          text: String(child.props.text),
          fontFamily: String(style.fontFamily ?? DEFAULT_FONT),
          fontSize,
          lineHeight: toNumber(style.lineHeight) * scale || fontSize * LINE_HEIGHT,
          letterSpacing: toNumber(style.letterSpacing) * scale,
          color: style.color,
          textDecorationLine: style.textDecorationLine,
        }
      : isTextView(child)
        ? getTextRuns(child, style)
        : [],
  );
}

/**
 * Places at which a line can end: after spaces other than non-breaking ones, and after a hyphen or
 * slash before a letter.
 */
const LINE_BREAKS = /(?<=\n)|(?<=[^\S\u00A0])(?=\S)|(?<=\S[-/])(?=\p{L})/u;

/** Splits runs into words with the spaces after them. A word can consist of several runs. */
function splitIntoWords(runs: TextRun[]): TextRun[][] {
  const text = runs.map((run) => run.text).join('');
  let [runIndex, start] = [0, 0];
  return text.split(LINE_BREAKS).map((word) => {
    const parts: TextRun[] = [];
    for (let missing = word.length; missing > 0; ) {
      const run = runs[runIndex] as TextRun;
      const part = run.text.slice(start, start + missing);
      parts.push({ ...run, text: part });
      missing -= part.length;
      start += part.length;
      if (start === run.text.length) [runIndex, start] = [runIndex + 1, 0];
    }
    return parts;
  });
}

const measureAll = (runs: TextRun[]) =>
  runs.reduce((width, run) => width + measure(run.text, run), 0);

const withoutSpacesAtEnd = (runs: TextRun[]) =>
  runs.map((run, index) =>
    index === runs.length - 1 ? { ...run, text: run.text.trimEnd() } : run,
  );

/** Tolerance in points for rounded widths. */
const TOLERANCE = 0.1;

/** Breaks a text into lines of at most `maxWidth` points, as phones do. */
export function layOutText(view: NativeView, maxWidth: number): TextLayout {
  const lines: TextLine[] = [];
  let line: TextLine = { runs: [], width: 0, height: 0 };
  /** Width of the current line with the spaces at its end. */
  let end = 0;
  let hasBrokenWord = false;
  const endLine = () => {
    lines.push(line);
    line = { runs: [], width: 0, height: 0 };
    end = 0;
  };
  const append = (runs: TextRun[]) => {
    line.width = end + measureAll(withoutSpacesAtEnd(runs));
    end += measureAll(runs);
    line.height = Math.max(line.height, ...runs.map(({ lineHeight }) => lineHeight));
    line.runs.push(...runs);
  };
  const fits = (runs: TextRun[]) =>
    end + measureAll(withoutSpacesAtEnd(runs)) <= maxWidth + TOLERANCE;

  for (const word of splitIntoWords(getTextRuns(view))) {
    if (!fits(word) && end > 0) endLine();
    if (fits(word)) append(word);
    else {
      hasBrokenWord = true;
      for (const run of word)
        for (const text of run.text) {
          if (!fits([{ ...run, text }]) && end > 0) endLine();
          append([{ ...run, text }]);
        }
    }
    if (word.at(-1)?.text.endsWith('\n')) endLine();
  }
  if (line.runs.length > 0) lines.push(line);

  const maxLines = toNumber(view.props.numberOfLines) || lines.length;
  const shown = lines.slice(0, maxLines);
  const isTruncated = lines.length > maxLines;
  const last = shown.at(-1);
  if (last && isTruncated) {
    last.runs = lines.slice(maxLines - 1).flatMap(({ runs }) => runs);
    last.width = maxWidth;
  }
  return {
    lines: shown,
    width: Math.max(0, ...shown.map(({ width }) => width)),
    height: shown.reduce((height, one) => height + one.height, 0),
    isTruncated,
    hasBrokenWord,
  };
}
