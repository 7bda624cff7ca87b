// Looks at who imports whom. A folder of src/ imports only from the floors below it, and files don't
// import each other in a loop, or none of them could be understood or loaded without the others.
import { globSync, readFileSync } from 'node:fs';
import { dirname, join, normalize } from 'node:path';

const floors = [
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
  of: string;
  /** Gone when the code runs. */
  typeOnly: boolean;
}

const importsIn = (file: string): Import[] =>
  [...readFileSync(file, 'utf8').matchAll(IMPORT)].flatMap(([, type, named, loaded]) => {
    const name = named ?? loaded ?? '';
    const path = name.startsWith('@/') ? join('src', name.slice(2)) : join(dirname(file), name);
    // One module of platform/ may have a file for phones and one for the browser.
    return ['.ts', '.tsx', '.native.ts', '.native.tsx', '/index.ts']
      .map((end) => path + end)
      .filter((other) => files.has(other))
      .map((of) => ({ of, typeOnly: type !== undefined }));
  });

const imports = new Map([...files].map((file) => [file, importsIn(file)]));

/** Counted from the top; what stands outside src/ may use all of it. */
const floorOf = (file: string) => {
  const [root, folder = ''] = file.split(/[\\/]/);
  return root === 'src' ? floors.findIndex((floor) => floor.includes(folder)) : undefined;
};

const upward = [...imports].flatMap(([file, imported]) =>
  imported
    .filter(({ of }) => Number(floorOf(of)) < Number(floorOf(file)))
    .map(({ of }) => `${file} imports ${of}, which stands on a floor above it`),
);

function loops(): string[] {
  const found: string[] = [];
  const done = new Set<string>();
  const follow = (file: string, way: string[]) => {
    if (way.includes(file)) found.push([...way.slice(way.indexOf(file)), file].join(' > '));
    if (way.includes(file) || done.has(file)) return;
    for (const { of, typeOnly } of imports.get(file) ?? []) {
      if (!typeOnly) follow(of, [...way, file]);
    }
    done.add(file);
  };
  for (const file of files) follow(file, []);
  return found.map((loop) => `These import each other in a loop: ${loop}`);
}

const faults = [...upward, ...loops()];
if (faults.length > 0) {
  console.error(faults.join('\n'));
  process.exitCode = 1;
}
