import type { TextStyle, ViewStyle } from 'react-native';
import { colors } from '@/constants/colors';
import { browserTextScale } from '@/platform/browserTextScale';
import { fontFamilies } from './fonts';

/** The colours of the app by purpose. Use the palette in `colors` only if none of these fits. */
export const themeColors = {
  title: colors.buttonLabelColor,
  text: colors.typefacePrimary,
  quiet: colors.subHeading,
  /**
   * Colour of field labels: `inputSecondaryColor` from the palette, darkened so that the labels can
   * be read in sunlight.
   */
  label: '#5F6B70',
  placeholder: colors.steelColor,
  /** Blue for text: links, the selected tab, the label of the focused field. */
  link: colors.primary800,
  /** Blue for areas and lines: buttons, selection marks, borders of selected cards. */
  action: colors.buttonPrimary,
  onAction: colors.white,
  /**
   * Red for borders and for the star of required fields. Text uses `errorText`, a darker red that
   * can be read in sunlight.
   */
  error: colors.typefaceError,
  errorText: '#B94747',
  danger: colors.death,
  warning: colors.priorityBgColor,
  /**
   * Background colour of count badges: `secondary900` from the palette, darkened so that white
   * digits can be read on it.
   */
  badge: '#CE3D19',
  disabled: colors.disabledColor,
  disabledLabel: colors.disabledLabel,
  disabledLine: colors.disableBorder,

  page: colors.white,
  /** Background of search fields and read-only fields. */
  sunken: colors.lightWhite,
  /** Background of selected cards and menu entries. */
  tinted: colors.lightGrey,
  /** Background of screens with white cards. */
  ground: colors.lightBlue,
  chip: colors.darkBackground,
  /**
   * Borders of buttons, fields and cards that can be pressed. The contrast to white is 3:1, for use
   * in sunlight.
   */
  edge: '#7F8EA0',
  /** Thin lines between rows. The contrast may be low, because these lines are only decoration. */
  line: colors.inputBorderColor,
  grip: colors.dragIcon,
  backdrop: 'rgba(23, 23, 23, 0.5)',
  curtain: 'rgba(0, 0, 0, 0.7)',
} as const;

/**
 * Distances in points. `edge` is the margin at the sides of the screen, `field` the gap between two
 * fields.
 */
export const spacing = {
  xs: 4,
  s: 8,
  m: 12,
  l: 16,
  edge: 20,
  field: 24,
  xl: 32,
  xxl: 48,
} as const;

export const cornerRadius = { field: 12, card: 14, sheet: 20, full: 999 } as const;

/** Sizes in points. `touch` is the minimum width and height of everything that can be pressed. */
export const size = {
  touch: 44,
  field: 56,
  button: 52,
  search: 48,
  row: 62,
  header: 56,
  /** Maximum width of forms and lists in a large window. */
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
  fontSize: points * browserTextScale,
  lineHeight: line * browserTextScale,
  color,
});

export const typography = {
  /** Text style for the headlines of the introduction pages. */
  hero: type('RobotoBold', 32, 40, themeColors.title),
  lead: type('RobotoRegular', 17, 24, themeColors.quiet),
  display: type('RobotoMedium', 24, 32, themeColors.title),
  title: type('RobotoMedium', 18, 24, themeColors.title),
  item: type('RobotoMedium', 16, 22, themeColors.title),
  button: type('RobotoMedium', 16, 22, themeColors.title),
  input: type('RobotoRegular', 16, 22, themeColors.text),
  /** Text style for short texts that stand out, such as a count or a status. */
  strong: type('RobotoMedium', 14, 20, themeColors.title),
  body: type('RobotoRegular', 15, 22, themeColors.text),
  caption: type('RobotoRegular', 13, 18, themeColors.quiet),
  label: type('RobotoRegular', 12, 16, themeColors.label),
  tiny: type('RobotoMedium', 11, 14, themeColors.quiet),
} as const;
export type Typography = keyof typeof typography;

export const shadowStyles = {
  card: { boxShadow: '0 1px 3px rgba(23, 23, 23, 0.08)' },
  floating: { boxShadow: '0 6px 20px rgba(23, 23, 23, 0.16)' },
  sheet: { boxShadow: '0 -4px 24px rgba(23, 23, 23, 0.12)' },
} satisfies Record<string, ViewStyle>;

/** Milliseconds before a loading indicator appears, so that it doesn't flash during quick work. */
export const LOADING_DELAY_MS = { cover: 120, spinner: 250 } as const;
