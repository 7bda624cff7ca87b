import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { getCurrentAlert } from '../native/alerts';
import { getKeyboardHeight } from '../native/keyboard';
import { getSpaceAround, getVisibleFrame, getVisibleLines } from './layout';
import { phoneSetup } from './phoneState';
import { isHiddenSheet, isSheet } from './simulatedSheets';
import { getTextFieldText, isTextField } from './simulatedTextFields';
import { FONTS, fontFiles } from './textLayout';
import { clipsChildren, getLayer } from './touches';
import { isTextView, type NativeView, type Props, rootViews } from './viewTree';
import { activeChildren } from './visibleViews';

// Draws the screen of the simulated phone as a web page.

const escapeHtml = (text: unknown) =>
  String(text).replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`);

/** Returns the CSS declarations or HTML attributes whose value is not undefined. */
const joinDefined = (values: Props, format: (name: string, value: unknown) => string) =>
  Object.entries(values)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => format(name, value))
    .join('');

const element = (name: string, style: Props, content = '', attributes: Props = {}) => {
  const css = joinDefined(style, (property, value) => `${property}:${value};`);
  const rest = joinDefined(attributes, (key, value) => ` ${key}="${escapeHtml(value)}"`);
  return `<${name} style="${escapeHtml(css)}"${rest}>${content}</${name}>`;
};

const toKebabCase = (name: string) =>
  name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** Converts a colour from React Native's format, 0xAARRGGBB as a signed or unsigned number. */
function toCssColor(color: unknown): string | undefined {
  if (typeof color !== 'number') return undefined;
  const digits = (color >>> 0).toString(16).padStart(8, '0');
  return `#${digits.slice(2)}${digits.slice(0, 2)}`;
}

const SIDES = ['top', 'right', 'bottom', 'left'] as const;
type Sides = Record<(typeof SIDES)[number], number>;

const toPixels = (sides: Sides) => SIDES.map((side) => `${sides[side]}px`).join(' ');

function getBorders({ props }: NativeView, widths: Sides): Props {
  const style = props.borderStyle ?? 'solid';
  const borders = SIDES.filter((side) => widths[side] > 0).map((side) => {
    const colorName = `border${side.replace(/^./, (first) => first.toUpperCase())}Color`;
    const color = toCssColor(props[colorName] ?? props.borderColor) ?? 'black';
    return [`border-${side}`, `${widths[side]}px ${style} ${color}`];
  });
  const radii = Object.entries(props)
    .filter(([name, radius]) => /^border.*Radius$/.test(name) && radius != null)
    .map(([name, radius]) => [toKebabCase(name), `${radius}px`]);
  return Object.fromEntries([...borders, ...radii]);
}

interface Shadow {
  offsetX: number;
  offsetY: number;
  blurRadius?: number;
  spreadDistance?: number;
  color?: number;
}

const toCssShadow = ({ offsetX, offsetY, blurRadius, spreadDistance, color }: Shadow) =>
  `${offsetX}px ${offsetY}px ${blurRadius ?? 0}px ${spreadDistance ?? 0}px ${toCssColor(color)}`;

/** Returns the transforms of a view except translations, which are part of its visible frame. */
const getTransform = ({ props }: NativeView) =>
  (Array.isArray(props.transform) ? props.transform : [])
    .flatMap(Object.entries)
    .filter(([name]) => !/^translate/.test(name))
    .map(([name, value]) => `${name}(${value})`)
    .join(' ') || undefined;

/** Draws the lines of a text, or of the text or placeholder in a text field. */
function drawText(view: NativeView): string {
  const { textAlign, placeholderTextColor, secureTextEntry } = view.props;
  const { lines, isTruncated } = getVisibleLines(view);
  const isPlaceholder = isTextField(view) && !getTextFieldText(view);
  return lines
    .map(({ runs, height }) => {
      const content = runs.map((run, runIndex) => {
        const text = runIndex === runs.length - 1 ? run.text.trimEnd() : run.text;
        const style = {
          'font-family': `'${run.fontFamily}'`,
          'font-size': `${run.fontSize}px`,
          'letter-spacing': run.letterSpacing ? `${run.letterSpacing}px` : undefined,
          'text-decoration': run.textDecorationLine,
          color: toCssColor(isPlaceholder ? placeholderTextColor : run.color),
        };
        const shown = secureTextEntry && !isPlaceholder ? '•'.repeat(text.length) : text;
        return element('span', style, escapeHtml(shown));
      });
      const style = {
        height: `${height}px`,
        'line-height': `${height}px`,
        'text-align': textAlign === 'auto' ? undefined : textAlign,
        overflow: isTextField(view) || isTruncated ? 'hidden' : undefined,
        'text-overflow': isTruncated || isPlaceholder ? 'ellipsis' : undefined,
      };
      return element('p', style, content.join(''));
    })
    .join('');
}

const LINE_CAPS = ['butt', 'round', 'square'];
const LINE_JOINS = ['miter', 'round', 'bevel'];
const FILL_RULES = ['evenodd', 'nonzero'];

interface Brush {
  type: number;
  payload?: number;
}

const toSvgPaint = (brush: unknown) =>
  brush ? (toCssColor((brush as Brush).payload) ?? 'currentColor') : 'none';

/** Functions that convert properties of `react-native-svg` to SVG. */
const svgValues: Record<string, (value: never) => unknown> = {
  fill: toSvgPaint,
  stroke: toSvgPaint,
  fillRule: (rule) => FILL_RULES[rule],
  strokeLinecap: (cap) => LINE_CAPS[cap],
  strokeLinejoin: (join) => LINE_JOINS[join],
};

/** Properties that apply only if they are in the list `propList`. Others are inherited. */
const isInheritable = (name: string) => /^(fill|stroke)/.test(name);
const SHAPE_PROPERTIES = /^([xydr]|[cr][xy]|[xy][12]|width|height|opacity|points)$/;

/** Draws a part of an icon, a picture or a chart. */
function drawShape({ name, props, children }: NativeView): string {
  const attributes: Props = {};
  const ownProperties = (props.propList ?? []) as string[];
  for (const [property, value] of Object.entries(props))
    if (
      isInheritable(property) ? ownProperties.includes(property) : SHAPE_PROPERTIES.test(property)
    )
      attributes[toKebabCase(property)] =
        svgValues[property]?.(value as never) ?? value ?? undefined;
  if (props.matrix) attributes.transform = `matrix(${props.matrix})`;
  if (props.clipPath) attributes['clip-path'] = `url(#${props.clipPath})`;
  if (name === 'RNSVGClipPath') attributes.id = props.name;
  const tag = name.replace('RNSVG', '').replace(/^./, (first) => first.toLowerCase());
  const content = children.map(drawShape).join('');
  return element(
    tag === 'group' ? 'g' : tag,
    { color: toCssColor(props.color) },
    content,
    attributes,
  );
}

const isDrawing = ({ name }: NativeView) => /^RNSVGSvgView/.test(name);

function drawSvg({ props, children }: NativeView): string {
  const { minX = 0, minY = 0, vbWidth, vbHeight, align, meetOrSlice } = props;
  return element('svg', { color: toCssColor(props.color) }, children.map(drawShape).join(''), {
    viewBox: vbWidth ? `${minX} ${minY} ${vbWidth} ${vbHeight}` : undefined,
    preserveAspectRatio: align ? `${align} ${meetOrSlice ? 'slice' : 'meet'}` : undefined,
  });
}

function drawImage({ props }: NativeView): string {
  const [source] = [props.source].flat() as { uri: string }[];
  return element('img', { 'object-fit': props.resizeMode ?? 'cover' }, '', { src: source?.uri });
}

/** Draws what the operating system draws in a view. */
function drawContent(view: NativeView): string {
  const { name, props } = view;
  if (isTextView(view) || isTextField(view)) return drawText(view);
  if (isDrawing(view)) return drawSvg(view);
  if (/^RCTImageView/.test(name)) return drawImage(view);
  if (/Progress|ActivityIndicator/.test(name))
    return element('i', { color: toCssColor(props.color) }, '', { class: 'spinner' });
  if (name === 'MLRNMapView') return element('i', {}, '', { class: 'map' });
  if (name === 'RNCWebView')
    return element('iframe', {}, '', { src: (props.newSource as { uri?: string })?.uri });
  return '';
}

/**
 * Draws a view and its descendants. `left` and `top` are the widths of the borders of its parent.
 * Adds the sheets among the descendants to `sheets`.
 */
function drawView(view: NativeView, left: number, top: number, sheets: NativeView[]): string {
  const { props } = view;
  if (props.display === 'none') return '';
  if (isSheet(view)) {
    if (!isHiddenSheet(view)) sheets.push(view);
    return '';
  }
  const { x, y, width, height } = getVisibleFrame(view);
  const { border, padding } = getSpaceAround(view);
  const hasText = isTextView(view) || isTextField(view);
  const hasCenteredText = isTextField(view) && !/Multiline/.test(view.name) && !props.multiline;
  const children = hasText || isDrawing(view) ? [] : activeChildren(view);
  const style = {
    left: `${x - left}px`,
    top: `${y - top}px`,
    width: `${width}px`,
    height: `${height}px`,
    padding: hasText ? toPixels(padding) : undefined,
    background: toCssColor(props.backgroundColor),
    opacity: props.opacity ?? undefined,
    overflow: clipsChildren(view) && !isTextView(view) ? 'hidden' : undefined,
    // Without a number, the views in this view could cover the views beside this view.
    'z-index': getLayer(view),
    transform: getTransform(view),
    'box-shadow': (props.boxShadow as Shadow[] | undefined)?.map(toCssShadow).join(),
    ...getBorders(view, border),
    ...(hasCenteredText && { display: 'grid', 'align-items': 'center' }),
  };
  return element(
    'div',
    style,
    drawContent(view) +
      children.map((child) => drawView(child, border.left, border.top, sheets)).join(''),
  );
}

/** Draws a window, and above it the sheets that its views have opened. */
function drawWindow(views: NativeView[]): string {
  const sheets: NativeView[] = [];
  const content = views.map((view) => drawView(view, 0, 0, sheets)).join('');
  return content + sheets.map((sheet) => drawWindow(activeChildren(sheet))).join('');
}

function drawAlert(): string {
  const alert = getCurrentAlert();
  if (!alert) return '';
  const buttons = alert.buttons.map(({ name }) => `<b>${escapeHtml(name)}</b>`).join('');
  return `<dialog open><pre>${escapeHtml(alert.text)}</pre>${buttons}</dialog>`;
}

const fontFaces = Object.entries(fontFiles)
  .map(([name, path]) => {
    const url = pathToFileURL(resolve(FONTS, path));
    return `@font-face { font-family: '${name}'; src: url('${url}') }`;
  })
  .join('\n');

/** Returns the screen as a web page, with the sheets, the alert and the keyboard that are open. */
export function drawScreen(): string {
  const { width, height, insets } = phoneSetup.screen;
  return `<!doctype html>
<meta charset="utf-8">
<style>
${fontFaces}
body { position: relative; width: ${width}px; height: ${height}px; margin: 0; overflow: hidden }
div, dialog, .bars, .keyboard { position: absolute; box-sizing: border-box }
p { margin: 0; white-space: pre }
svg, img, iframe, .map { display: block; width: 100%; height: 100%; border: 0 }
.map { background: repeating-linear-gradient(#0002 0 1px, #0000 1px 40px), repeating-linear-gradient(90deg, #0002 0 1px, #e8eee0 1px 40px) }
.spinner { display: block; box-sizing: border-box; height: 100%; aspect-ratio: 1; margin: auto; border: 3px solid; border-top-color: #0000; border-radius: 50% }
.bars { inset: 0; border: solid #0002; border-width: ${toPixels(insets)} }
.keyboard { inset: auto 0 0; height: ${getKeyboardHeight()}px; background: #bbb }
dialog { inset: 0; width: 280px; padding: 20px; border: 0; border-radius: 20px; box-shadow: 0 0 0 9999px #0008; font: 15px sans-serif }
dialog pre { white-space: pre-wrap; font: inherit }
dialog b { float: right; margin-left: 20px }
</style>
<body>${drawWindow(rootViews())}<i class="bars"></i><i class="keyboard"></i>${drawAlert()}`;
}
