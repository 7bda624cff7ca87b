import { readdirSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';

const compress = promisify(brotliCompress);

const COMPRESSIBLE = /\.(js|html|css|wasm|ico|svg|json)$/;
/**
 * Files of the browser build with fewer bytes are not compressed, because they fit into one network
 * packet anyway.
 */
const MIN_SIZE = 1024;

/**
 * Fonts of the first screen. The browser downloads them together with the app's script instead of
 * after it.
 */
const FIRST_SCREEN_FONTS = /rubik-latin-\d+-normal\.\w+\.woff2$/;

const MAP_LIBRARY = /mapLibrary-\w+\.js$/;

/**
 * Makes the app load faster in browsers: downloads the fonts earlier, tells the app the address of
 * the map library, and adds a compressed copy of each large file.
 */
export async function speedUpWebLoading(root: string): Promise<void> {
  const names = readdirSync(root, { recursive: true, encoding: 'utf8' });

  const page = join(root, 'index.html');
  const fontLinks = names
    .filter((name) => FIRST_SCREEN_FONTS.test(name))
    .map((name) => `<link rel="preload" as="font" type="font/woff2" crossorigin href="/${name}">`);
  const mapLibrary = names.find((name) => MAP_LIBRARY.test(name));
  if (!mapLibrary) throw new Error('The build contains no map library');
  const additions = [...fontLinks, `<meta name="map-library" content="/${mapLibrary}">`];
  const html = await readFile(page, 'utf8');
  await writeFile(page, html.replace('</head>', `${additions.join('')}</head>`));

  const files = names.filter((name) => COMPRESSIBLE.test(name)).map((name) => join(root, name));
  await Promise.all(
    files.map(async (file) => {
      const content = await readFile(file);
      if (content.length > MIN_SIZE) await writeFile(`${file}.br`, await compress(content));
    }),
  );
}
