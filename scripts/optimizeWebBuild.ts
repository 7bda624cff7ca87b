import { readdirSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';

const squeeze = promisify(brotliCompress);

const SQUEEZABLE = /\.(js|html|css|wasm|ico|svg|json)$/;
/** Less fits into one packet anyway. */
const WORTHWHILE = 1024;

/** The letters of the first screen: the page asks for them at once, not only when its script has run. */
const FIRST_LETTERS = /rubik-latin-\d+-normal\.\w+\.woff2$/;

/** Makes a built browser application quick to arrive over a weak line. */
export async function optimizeWebBuild(root: string): Promise<void> {
  const names = readdirSync(root, { recursive: true, encoding: 'utf8' });

  const page = join(root, 'index.html');
  const letters = names
    .filter((name) => FIRST_LETTERS.test(name))
    .map((name) => `<link rel="preload" as="font" type="font/woff2" crossorigin href="/${name}">`);
  const html = await readFile(page, 'utf8');
  await writeFile(page, html.replace('</head>', `${letters.join('')}</head>`));

  const files = names.filter((name) => SQUEEZABLE.test(name)).map((name) => join(root, name));
  await Promise.all(
    files.map(async (file) => {
      const content = await readFile(file);
      if (content.length > WORTHWHILE) await writeFile(`${file}.br`, await squeeze(content));
    }),
  );
}
