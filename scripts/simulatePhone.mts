import { writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { start } from 'node:repl';
import { setTimeout } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import { parseArgs } from 'node:util';
import { runInContext } from 'node:vm';
import { chromium } from 'playwright-core';
import { startBackend } from '../backend/server';
import { signIn, startPhone, usualScreen } from '../tests/phone/phoneProcess';
import { bundleAppForPhones } from './bundleAppForPhones';
import { getChromiumPath } from './chromiumPath';

// Runs the app on a simulated phone that is controlled from a prompt: `npm run phone`, or `npm run
// phone -- ios`. Enter `signIn()` to sign in.

/**
 * Time in milliseconds for which the simulated phone waits after a touch, so that the effect of the
 * touch is visible.
 */
const SETTLED_MS = 500;

const os = process.argv.includes('ios') ? 'ios' : 'android';
const { insets, ...sizes } = usualScreen[os];
const { values } = parseArgs({
  allowPositionals: true,
  options: Object.fromEntries(
    Object.keys({ ...sizes, ...insets }).map((name) => [name, { type: 'string' as const }]),
  ),
});

/** Replaces numbers by those of the command line, such as `--width=360`. */
const withArguments = <Numbers extends object>(numbers: Numbers): Numbers =>
  Object.assign(
    {},
    ...Object.entries(numbers).map(([name, number]) => ({
      [name]: Number(values[name] ?? number),
    })),
  );

const screen = { ...withArguments(sizes), insets: withArguments(insets) };

await bundleAppForPhones();
const backend = await startBackend();
const phone = startPhone({ os, apiUrl: backend.apiUrl, screen });
console.log(
  `The ${os} phone stores its files in ${phone.setup.folder} and writes its log to log.txt.`,
);

async function printScreen() {
  await setTimeout(SETTLED_MS);
  console.log(await phone.readScreen());
  for (const fault of phone.faults.splice(0)) console.log('!!', fault);
}

/** Saves the screen as a PNG file and returns the path of the file. */
async function savePicture(path = 'screen.png') {
  const page = join(phone.setup.folder, 'screen.html');
  writeFileSync(page, await phone.drawScreen());
  const browser = await chromium.launch({ executablePath: getChromiumPath() });
  const tab = await browser.newPage({ viewport: screen, deviceScaleFactor: 2 });
  await tab.goto(pathToFileURL(page).href);
  await tab.screenshot({ path });
  await browser.close();
  return resolve(path);
}

await phone.waitForText(/./);
await printScreen();
/** Runs the commands that the developer enters, one after another. */
let queue = Promise.resolve();
const prompt = start({
  prompt: 'phone> ',
  eval(source, context, _file, done) {
    queue = queue
      .then(() => runInContext(source, context))
      .then(async (result) => {
        await printScreen();
        done(null, result);
      })
      .catch((failure) => done(failure, undefined));
  },
});
Object.assign(prompt.context, { phone, backend, savePicture, signIn: () => signIn(phone) });
prompt.on('exit', async () => {
  await queue;
  await phone.end();
  await backend.close();
});
