import type { TextStyle, ViewStyle } from 'react-native';
import { colors } from '@/constants/colors';
import { textScale } from '@/platform/textScale';
import { fontFamilies } from './fonts';

/** What each colour of the palette does in the controls. Screens take their colours from here first. */
export const tone = {
  title: colors.buttonLabelColor,
  text: colors.typefacePrimary,
  quiet: colors.subHeading,
  /** `inputSecondaryColor`, darkened until it can be read in the sun. */
  label: '#5F6B70',
  placeholder: colors.steelColor,
  /** Blue that is read: links, the focused tab, the label of the field in use. */
  link: colors.primary800,
  /** Blue that is pressed or chosen: buttons, marks, borders. */
  action: colors.buttonPrimary,
  onAction: colors.white,
  /** Borders and stars; words take `errorText`, the same red darkened until it can be read in the sun. */
  error: colors.typefaceError,
  errorText: '#B94747',
  danger: colors.death,
  warning: colors.priorityBgColor,
  /** `secondary900`, darkened until white figures can be read on it. */
  badge: '#CE3D19',
  disabled: colors.disabledColor,
  disabledLabel: colors.disabledLabel,
  disabledLine: colors.disableBorder,

  page: colors.white,
  /** Behind things that are searched, typed into or pressed a little. */
  sunken: colors.lightWhite,
  /** A chosen row, a strip of information. */
  tinted: colors.lightGrey,
  /** The ground under white cards. */
  ground: colors.lightBlue,
  chip: colors.darkBackground,
  /** Around everything that can be pressed or filled; seen in the sun, at 3 to 1 on white. */
  edge: '#7F8EA0',
  /** Between things; nobody needs to see it. */
  line: colors.inputBorderColor,
  grip: colors.dragIcon,
  backdrop: 'rgba(23, 23, 23, 0.5)',
  curtain: 'rgba(0, 0, 0, 0.7)',
} as const;

/** Steps of 4. `edge` is the distance between content and the side of the screen, `field` that between two fields. */
export const space = {
  xs: 4,
  s: 8,
  m: 12,
  l: 16,
  edge: 20,
  field: 24,
  xl: 32,
  xxl: 48,
} as const;

export const radius = { field: 12, card: 14, sheet: 20, full: 999 } as const;

/** Nothing that is pressed is smaller than `touch`. */
export const size = {
  touch: 44,
  field: 56,
  button: 52,
  search: 48,
  row: 62,
  header: 56,
  /** Forms and lists do not grow wider than this on a large window. */
  column: 560,
  page: 960,
} as const;

const type = (
  family: keyof typeof fontFamilies,
  points: number,
  line: number,
  color: string,
): TextStyle => ({
  fontFamily: fontFamilies[family],
  fontSize: points * textScale,
  lineHeight: line * textScale,
  color,
});

export const typography = {
  /** The few words of a page that only introduces. */
  hero: type('RobotoBold', 32, 40, tone.title),
  lead: type('RobotoRegular', 17, 24, tone.quiet),
  display: type('RobotoMedium', 24, 32, tone.title),
  title: type('RobotoMedium', 18, 24, tone.title),
  item: type('RobotoMedium', 16, 22, tone.title),
  button: type('RobotoMedium', 16, 22, tone.title),
  input: type('RobotoRegular', 16, 22, tone.text),
  /** Few words that tell something by themselves, also white ones on a colour. */
  strong: type('RobotoMedium', 14, 20, tone.title),
  body: type('RobotoRegular', 15, 22, tone.text),
  caption: type('RobotoRegular', 13, 18, tone.quiet),
  label: type('RobotoRegular', 12, 16, tone.label),
  tiny: type('RobotoMedium', 11, 14, tone.quiet),
} as const;
export type Typography = keyof typeof typography;

export const shadow = {
  card: { boxShadow: '0 1px 3px rgba(23, 23, 23, 0.08)' },
  floating: { boxShadow: '0 6px 20px rgba(23, 23, 23, 0.16)' },
  sheet: { boxShadow: '0 -4px 24px rgba(23, 23, 23, 0.12)' },
} satisfies Record<string, ViewStyle>;

/** Milliseconds. */
export const motion = { press: 120, label: 250 } as const;
