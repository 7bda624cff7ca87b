import { start } from 'node:repl';
import { setTimeout } from 'node:timers/promises';
import { runInContext } from 'node:vm';
import { startBackend } from '../backend/server';
import { signIn, startPhone } from '../tests/phone/phoneProcess';
import { bundleAppForPhones } from './bundleAppForPhones';

// Runs the app on a simulated phone that is controlled from a prompt: `npm run phone`, or `npm run
// phone -- ios`. Enter `signIn()` to sign in.

/**
 * Time in milliseconds for which the simulated phone waits after a touch, so that the effect of the
 * touch is visible.
 */
const SETTLED_MS = 500;

await bundleAppForPhones();
const backend = await startBackend();
const os = process.argv.includes('ios') ? 'ios' : 'android';
const phone = startPhone({ os, apiUrl: backend.apiUrl });
console.log(
  `The ${os} phone stores its files in ${phone.setup.folder} and writes its log to log.txt.`,
);

async function printScreen() {
  await setTimeout(SETTLED_MS);
  console.log(await phone.readScreen());
  for (const fault of phone.faults.splice(0)) console.log('!!', fault);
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
Object.assign(prompt.context, { phone, backend, signIn: () => signIn(phone) });
prompt.on('exit', async () => {
  await queue;
  await phone.end();
  await backend.close();
});
