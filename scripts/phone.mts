import { start } from 'node:repl';
import { setTimeout } from 'node:timers/promises';
import { runInContext } from 'node:vm';
import { startBackend } from '../backend/server';
import { signIn, startPhone } from '../tests/phone/phone';
import { buildPhones } from './phoneBuild';

// A phone on the desk: `npm run phone`, or `npm run phone -- ios`, and then `signIn()`.

/** What a touch sets off has mostly happened by then. */
const SETTLED_MS = 500;

await buildPhones();
const backend = await startBackend();
const os = process.argv.includes('ios') ? 'ios' : 'android';
const phone = startPhone({ os, apiUrl: backend.apiUrl });
console.log(`${os} keeps its things in ${phone.setup.folder}, and says in log.txt what happens.`);

async function look() {
  await setTimeout(SETTLED_MS);
  console.log(await phone.read());
  for (const fault of phone.faults.splice(0)) console.log('!!', fault);
}

await phone.see(/./);
await look();
/** What is typed ahead waits for its turn. */
let turn = Promise.resolve();
const desk = start({
  prompt: 'phone> ',
  eval(source, context, _file, done) {
    turn = turn
      .then(() => runInContext(source, context))
      .then(async (result) => {
        await look();
        done(null, result);
      })
      .catch((failure) => done(failure, undefined));
  },
});
Object.assign(desk.context, { phone, backend, signIn: () => signIn(phone) });
desk.on('exit', async () => {
  await turn;
  await phone.end();
  await backend.close();
});
