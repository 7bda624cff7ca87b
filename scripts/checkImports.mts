// Checks the imports of all files. A folder of src/ may import only from the layers below it, and
// files must not import each other in a cycle.
import { globSync, readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';

const layers = [
  ['app'],
  ['screens'],
  ['components'],
  ['sync'],
  ['core'],
  ['services'],
  ['store'],
  ['database'],
  ['localization', 'constants', 'utils'],
  ['platform'],
];

const IMPORT =
  /^(?:import|export)( type)?\b[^;'"]*'([@.][^']+)'|\b(?:import|require)\('([@.][^']+)'/gm;

const files = new Set(globSync('{src,backend,tests,scripts}/**/*.{ts,tsx,mts}').map(normalize));

interface Import {
  path: string;
  /** True for an import of types, which does not exist at run time. */
  typeOnly: boolean;
}

const importsIn = (file: string): Import[] =>
  [...readFileSync(file, 'utf8').matchAll(IMPORT)].flatMap(([, type, named, loaded]) => {
    const name = named ?? loaded ?? '';
    const path = name.startsWith('@/') ? join('src', name.slice(2)) : join(dirname(file), name);
    // A module in src/platform/ can have one file for phones and another one for browsers.
    return ['.ts', '.tsx', '.native.ts', '.native.tsx', '/index.ts']
      .map((end) => path + end)
      .filter((other) => files.has(other))
      .map((path) => ({ path, typeOnly: type !== undefined }));
  });

const imports = new Map([...files].map((file) => [file, importsIn(file)]));

/**
 * Returns the layer of a source file as a number, where 0 is the top layer. Returns undefined for
 * files outside src/, which may import from every layer.
 */
const layerOf = (file: string) => {
  const [root, folder = ''] = file.split(/[\\/]/);
  return root === 'src' ? layers.findIndex((layer) => layer.includes(folder)) : undefined;
};

const upwardImports = [...imports].flatMap(([file, imported]) =>
  imported
    .filter(({ path }) => Number(layerOf(path)) < Number(layerOf(file)))
    .map(({ path }) => `${file} imports ${path}, which is in a higher layer`),
);

function findCycles(): string[] {
  const cycles: string[] = [];
  const visited = new Set<string>();
  const follow = (file: string, path: string[]) => {
    if (path.includes(file)) cycles.push([...path.slice(path.indexOf(file)), file].join(' > '));
    if (path.includes(file) || visited.has(file)) return;
    for (const { path: importedPath, typeOnly } of imports.get(file) ?? []) {
      if (!typeOnly) follow(importedPath, [...path, file]);
    }
    visited.add(file);
  };
  for (const file of files) follow(file, []);
  return cycles.map((cycle) => `These files import each other in a cycle: ${cycle}`);
}

const errors = [...upwardImports, ...findCycles()];
if (errors.length > 0) {
  console.error(errors.join('\n'));
  process.exitCode = 1;
}
