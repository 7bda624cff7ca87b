import {
  Align,
  BoxSizing,
  type Config,
  Display,
  Edge,
  Errata,
  FlexDirection,
  Gutter,
  Justify,
  loadYoga,
  MeasureMode,
  type Node,
  Overflow,
  PositionType,
  Wrap,
  type Yoga,
} from 'yoga-layout/load';
import { isIos, phoneSetup } from './phoneState';
import { isSheet } from './simulatedSheets';
import { getTextFieldText, isTextField } from './simulatedTextFields';
import { layOutText, type TextLayout } from './textLayout';
import { isTextView, type NativeView, type Props, rootViews } from './viewTree';

// Lays out the views of the simulated phone with Yoga, React Native's layout engine.

/** Position and size in points. */
export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A view with its Yoga node. */
interface Box {
  view: NativeView;
  node: Node;
  children: Box[];
  parent?: Box;
}

export const PIXELS_PER_POINT = 3;

let yoga: Yoga;
let config: Config;
/** Copying the style of this node resets the style of another node. */
let nodeWithoutStyle: Node;

/** Call this before the app starts. */
export async function startLayoutEngine() {
  yoga = await loadYoga();
  config = yoga.Config.create();
  // React Native keeps all known differences between older versions of Yoga and browsers.
  config.setErrata(Errata.All);
  config.setPointScaleFactor(PIXELS_PER_POINT);
  nodeWithoutStyle = yoga.Node.create(config);
}

type Length = number | `${number}%` | undefined;

/** Returns an entry of one of Yoga's enums, such as `Align.FlexStart` for `flex-start`. */
const findEnumEntry = <Entry>(entries: Record<string, unknown>, value: unknown) =>
  entries[String(value).replace(/(^|-)[a-z]/g, (start) => start.slice(-1).toUpperCase())] as Entry;

const edges = Object.entries(Edge).filter(([, edge]) => typeof edge === 'number') as [
  string,
  Edge,
][];

/** Functions that set a property of a view on its Yoga node. */
const styleSetters: Record<string, (node: Node, value: never) => void> = {
  width: (node, value) => node.setWidth(value),
  height: (node, value) => node.setHeight(value),
  minWidth: (node, value) => node.setMinWidth(value),
  minHeight: (node, value) => node.setMinHeight(value),
  maxWidth: (node, value) => node.setMaxWidth(value),
  maxHeight: (node, value) => node.setMaxHeight(value),
  flex: (node, value) => node.setFlex(value),
  flexGrow: (node, value) => node.setFlexGrow(value),
  flexShrink: (node, value) => node.setFlexShrink(value),
  flexBasis: (node, value) => node.setFlexBasis(value),
  aspectRatio: (node, value) => node.setAspectRatio(Number(value)),
  gap: (node, value) => node.setGap(Gutter.All, value),
  rowGap: (node, value) => node.setGap(Gutter.Row, value),
  columnGap: (node, value) => node.setGap(Gutter.Column, value),
  inset: (node, value) => node.setPosition(Edge.All, value),
  alignItems: (node, value) => node.setAlignItems(findEnumEntry(Align, value)),
  alignSelf: (node, value) => node.setAlignSelf(findEnumEntry(Align, value)),
  alignContent: (node, value) => node.setAlignContent(findEnumEntry(Align, value)),
  justifyContent: (node, value) => node.setJustifyContent(findEnumEntry(Justify, value)),
  flexDirection: (node, value) => node.setFlexDirection(findEnumEntry(FlexDirection, value)),
  flexWrap: (node, value) =>
    node.setFlexWrap(value === 'nowrap' ? Wrap.NoWrap : findEnumEntry(Wrap, value)),
  position: (node, value) => node.setPositionType(findEnumEntry(PositionType, value)),
  overflow: (node, value) => node.setOverflow(findEnumEntry(Overflow, value)),
  display: (node, value) => node.setDisplay(findEnumEntry(Display, value)),
  boxSizing: (node, value) => node.setBoxSizing(findEnumEntry(BoxSizing, value)),
  ...Object.fromEntries(
    edges.flatMap(([name, edge]) => {
      const suffix = edge === Edge.All ? '' : name;
      // `horizontal` is a property of lists.
      const inset = /All|al$/.test(name) ? `inset${name}` : name.toLowerCase();
      return [
        [inset, (node: Node, value: Length) => node.setPosition(edge, value)],
        [`margin${suffix}`, (node: Node, value: Length) => node.setMargin(edge, value)],
        [`padding${suffix}`, (node: Node, value: Length) => node.setPadding(edge, value)],
        [`border${suffix}Width`, (node: Node, value: number) => node.setBorder(edge, value)],
      ];
    }),
  ),
};

/** Space that Android's theme leaves inside of a text field without `padding`. */
const ANDROID_FIELD_PADDING = { Horizontal: 4, Top: 10, Bottom: 11 };

/** Adds the phone's safe area to the padding of a `SafeAreaView`. */
function setSafeArea(node: Node, { edges: modes = {}, ...props }: Props) {
  for (const edge of ['top', 'right', 'bottom', 'left'] as const) {
    const axis = edge === 'top' || edge === 'bottom' ? 'Vertical' : 'Horizontal';
    const name = edge.replace(/^./, (first) => first.toUpperCase());
    const own = Number(props[`padding${name}`] ?? props[`padding${axis}`] ?? props.padding ?? 0);
    const inset = phoneSetup.screen.insets[edge];
    const mode = (modes as Record<string, string>)[edge];
    const padding = mode === 'maximum' ? Math.max(inset, own) : mode === 'off' ? own : inset + own;
    node.setPadding(Edge[name as 'Top'], padding);
  }
}

function setStyle(node: Node, view: NativeView, isInSheet: boolean) {
  const { name, props } = view;
  node.copyStyle(nodeWithoutStyle);
  if (isTextField(view) && !isIos && props.padding === undefined)
    for (const [side, padding] of Object.entries(ANDROID_FIELD_PADDING))
      node.setPadding(Edge[side as 'Top'], padding);
  for (const [property, value] of Object.entries(props))
    if (value != null) styleSetters[property]?.(node, value as never);
  // Android does not tell an empty `SafeAreaView` in a sheet about the safe area.
  if (name === 'RNCSafeAreaView' && (isIos || !isInSheet || view.children.length > 0))
    setSafeArea(node, props);
  if (isSheet(view)) {
    node.setPositionType(PositionType.Absolute);
    node.setWidth(phoneSetup.screen.width);
    node.setHeight(phoneSetup.screen.height);
  }
}

const boxes = new Map<number, Box>();

/** Returns the lines of a text, or of the text or placeholder in a text field. */
function layOutTextIn(view: NativeView, maxWidth: number): TextLayout {
  if (!isTextField(view)) return layOutText(view, maxWidth);
  const { placeholder, multiline, ...props } = view.props;
  const text = getTextFieldText(view) || placeholder || ' ';
  const isMultiline = multiline || /Multiline/.test(view.name);
  const content = { name: 'RCTRawText', props: { text } } as Partial<NativeView> as NativeView;
  return layOutText(
    { ...view, props, children: [content] },
    isMultiline ? maxWidth : Number.POSITIVE_INFINITY,
  );
}

const limit = (needed: number, available: number, mode: MeasureMode) =>
  mode === MeasureMode.Exactly
    ? available
    : Math.min(needed, mode === MeasureMode.AtMost ? available : needed);

/** Returns whether the size of a view depends on its text. */
const hasMeasuredSize = (view: NativeView) => isTextView(view) || isTextField(view);

function createBox(view: NativeView): Box {
  const box: Box = { view, node: yoga.Node.create(config), children: [] };
  if (hasMeasuredSize(view))
    box.node.setMeasureFunc((width, widthMode, height, heightMode) => {
      const isUnlimited = widthMode === MeasureMode.Undefined;
      const text = layOutTextIn(box.view, isUnlimited ? Number.POSITIVE_INFINITY : width);
      return {
        width: limit(Math.ceil(text.width * PIXELS_PER_POINT) / PIXELS_PER_POINT, width, widthMode),
        height: limit(text.height, height, heightMode),
      };
    });
  return box;
}

function remove(box: Box) {
  for (const child of box.children) remove(child);
  box.node.free();
  boxes.delete(box.view.tag);
}

/**
 * Updates the Yoga nodes of a view and its descendants. React Native's renderer creates a new object
 * for each view that has changed, or that contains a changed view. Other views are skipped.
 */
function updateBox(view: NativeView, isInSheet: boolean): Box {
  const known = boxes.get(view.tag);
  if (known?.view === view) return known;
  const box = known ?? createBox(view);
  boxes.set(view.tag, box);
  const hasNewStyle = !known || known.view.props !== view.props;
  box.view = view;
  if (hasNewStyle) setStyle(box.node, view, isInSheet);
  if (hasMeasuredSize(view)) {
    box.node.markDirty();
    return box;
  }
  // Drawings place their parts themselves.
  const isDrawing = /^RNSVG/.test(view.name);
  const children = (isDrawing ? [] : view.children).map((child) =>
    updateBox(child, isInSheet || isSheet(view)),
  );
  if (
    children.some((child, index) => child !== box.children[index]) ||
    children.length !== box.children.length
  ) {
    for (const child of box.children) box.node.removeChild(child.node);
    for (const [index, child] of children.entries()) box.node.insertChild(child.node, index);
    for (const child of box.children) if (!children.includes(child)) remove(child);
    for (const child of children) child.parent = box;
    box.children = children;
  }
  return box;
}

let isOutdated = false;

/** Call this when the app has changed its views. */
export function setLayoutOutdated() {
  isOutdated = true;
}

/** Call this when an animation has changed the properties of a view. */
export function updateAnimatedStyle(view: NativeView) {
  const box = boxes.get(view.tag);
  if (!box) return;
  setStyle(box.node, view, false);
  setLayoutOutdated();
}

/** Lays out all views, unless no view has changed since the last time. */
function layOutViews() {
  if (!isOutdated) return;
  isOutdated = false;
  const { width, height } = phoneSetup.screen;
  const windows = Map.groupBy(rootViews(), ({ root }) => root);
  for (const [tag, children] of windows) {
    const props = { width, height };
    const window = { tag, name: 'RootView', root: tag, props, handle: {}, children };
    updateBox(window, false).node.calculateLayout(width, height);
  }
}

function getBox({ tag }: NativeView): Box | undefined {
  layOutViews();
  return boxes.get(tag);
}

/** Returns the size of a view and its position in its parent. Ignores scrolling and animations. */
export function getFrame(view: NativeView): Frame {
  const box = getBox(view);
  if (!box) return { x: 0, y: 0, width: 0, height: 0 };
  const { left, top, width, height } = box.node.getComputedLayout();
  // A sheet has a window of its own.
  return isSheet(view) ? { x: 0, y: 0, width, height } : { x: left, y: top, width, height };
}

/** Returns the widths of a view's borders, and of the space between its borders and its content. */
export function getSpaceAround(view: NativeView) {
  const node = getBox(view)?.node;
  const getSides = (getSide: (edge: Edge) => number) => ({
    top: getSide(Edge.Top),
    right: getSide(Edge.Right),
    bottom: getSide(Edge.Bottom),
    left: getSide(Edge.Left),
  });
  return {
    border: getSides((edge) => node?.getComputedBorder(edge) ?? 0),
    padding: getSides((edge) => node?.getComputedPadding(edge) ?? 0),
  };
}

/** Returns the width that a view's padding and borders leave for its content. */
export function getContentWidth(view: NativeView): number {
  const { border, padding } = getSpaceAround(view);
  return getFrame(view).width - border.left - padding.left - padding.right - border.right;
}

/**
 * Returns the lines of a text, or of the text or placeholder in a text field, as they are on the
 * screen.
 */
export const getVisibleLines = (view: NativeView): TextLayout =>
  // React Native's version of Yoga doesn't round the width of a text down, but the npm package does.
  layOutTextIn(view, getContentWidth(view) + 1 / PIXELS_PER_POINT);

/** Returns the position of a text field's cursor in the field: below the last line of the text. */
export function getCursor(field: NativeView): Point {
  const { left, top } = getSpaceAround(field).padding;
  return { x: left, y: top + getVisibleLines(field).height };
}

export const getParent = (view: NativeView): NativeView | undefined => getBox(view)?.parent?.view;

interface Point {
  x: number;
  y: number;
}

/** How far each list is scrolled, by the list's tag. */
export const scrollOffsets = new Map<number, Point>();

/** Returns by how many points the app moves a view from its place, for example in an animation. */
function getTranslation({ props }: NativeView, { width, height }: Frame): Point {
  const transforms = Array.isArray(props.transform) ? props.transform : [];
  const toPoints = (distance: unknown, size: number) =>
    typeof distance === 'string' ? (Number.parseFloat(distance) / 100) * size : Number(distance);
  const moved = { x: 0, y: 0 };
  for (const { translateX = 0, translateY = 0 } of transforms) {
    moved.x += toPoints(translateX, width);
    moved.y += toPoints(translateY, height);
  }
  return moved;
}

/** Returns the size of a view and the position in its parent at which the user sees it. */
export function getVisibleFrame(view: NativeView): Frame {
  const { x, y, width, height } = getFrame(view);
  const moved = getTranslation(view, { x, y, width, height });
  const parent = getParent(view);
  const scrolled = (parent && scrollOffsets.get(parent.tag)) ?? { x: 0, y: 0 };
  return { x: x + moved.x - scrolled.x, y: y + moved.y - scrolled.y, width, height };
}

/** Returns the size of a view and the position in the window at which the user sees it. */
export function getFrameInWindow(view: NativeView): Frame {
  const frame = { ...getFrame(view), x: 0, y: 0 };
  for (let at: NativeView | undefined = view; at && !isSheet(at); at = getParent(at)) {
    const { x, y } = getVisibleFrame(at);
    frame.x += x;
    frame.y += y;
  }
  return frame;
}
