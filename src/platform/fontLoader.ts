import ranges from '@fontsource/rubik/unicode.json';
import { Asset } from 'expo-asset';

type FontWeight = 'regular' | 'medium' | 'bold';

/** Loads the app's font, Rubik, in regular, medium and bold. */
export interface FontLoader {
  /**
   * Loads the font files and gives each of them a name for use in styles. Resolves when English
   * text can be drawn.
   */
  load(names: Record<FontWeight, string>): Promise<void>;
}

type Alphabet = keyof typeof ranges;

/**
 * Each alphabet has its own font file. The browser downloads the file when it first displays a
 * character of that alphabet.
 */
const files: Record<FontWeight, Record<Alphabet, number>> = {
  regular: {
    latin: require('@fontsource/rubik/files/rubik-latin-400-normal.woff2'),
    'latin-ext': require('@fontsource/rubik/files/rubik-latin-ext-400-normal.woff2'),
    cyrillic: require('@fontsource/rubik/files/rubik-cyrillic-400-normal.woff2'),
    'cyrillic-ext': require('@fontsource/rubik/files/rubik-cyrillic-ext-400-normal.woff2'),
    hebrew: require('@fontsource/rubik/files/rubik-hebrew-400-normal.woff2'),
    arabic: require('@fontsource/rubik/files/rubik-arabic-400-normal.woff2'),
  },
  medium: {
    latin: require('@fontsource/rubik/files/rubik-latin-500-normal.woff2'),
    'latin-ext': require('@fontsource/rubik/files/rubik-latin-ext-500-normal.woff2'),
    cyrillic: require('@fontsource/rubik/files/rubik-cyrillic-500-normal.woff2'),
    'cyrillic-ext': require('@fontsource/rubik/files/rubik-cyrillic-ext-500-normal.woff2'),
    hebrew: require('@fontsource/rubik/files/rubik-hebrew-500-normal.woff2'),
    arabic: require('@fontsource/rubik/files/rubik-arabic-500-normal.woff2'),
  },
  bold: {
    latin: require('@fontsource/rubik/files/rubik-latin-700-normal.woff2'),
    'latin-ext': require('@fontsource/rubik/files/rubik-latin-ext-700-normal.woff2'),
    cyrillic: require('@fontsource/rubik/files/rubik-cyrillic-700-normal.woff2'),
    'cyrillic-ext': require('@fontsource/rubik/files/rubik-cyrillic-ext-700-normal.woff2'),
    hebrew: require('@fontsource/rubik/files/rubik-hebrew-700-normal.woff2'),
    arabic: require('@fontsource/rubik/files/rubik-arabic-700-normal.woff2'),
  },
};

export const fontLoader: FontLoader = {
  async load(names) {
    for (const weight of Object.keys(names) as FontWeight[]) {
      for (const alphabet of Object.keys(ranges) as Alphabet[]) {
        const source = `url("${Asset.fromModule(files[weight][alphabet]).uri}")`;
        const descriptors = { unicodeRange: ranges[alphabet], display: 'swap' as const };
        document.fonts.add(new FontFace(names[weight], source, descriptors));
      }
    }
    await Promise.all(Object.values(names).map((name) => document.fonts.load(`16px "${name}"`)));
  },
};
