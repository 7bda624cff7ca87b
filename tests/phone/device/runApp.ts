import { readFileSync } from 'node:fs';
import process from 'node:process';
import { runInThisContext } from 'node:vm';
import { callJavaScript } from '../native/javaScriptCalls';
import { emulateHermes } from './hermes';
import { nativeGlobals } from './nativeGlobals';
import { reportFault, setup } from './phoneState';
import { type UserActions, userActions } from './userActions';

// The process of one phone: runs the application's bundle, and does what a journey asks for.

/** What a journey wants done, by the name of a hand. */
export interface Command {
  id: number;
  action: keyof UserActions;
  parameters: unknown[];
}

export type Reply = { id: number } & ({ result: unknown } | { failure: string });

const reply = (message: Reply) => process.send?.(message);

process.on('message', async ({ id, action: hand, parameters: given }: Command) => {
  try {
    const does = userActions[hand] as (...all: unknown[]) => unknown;
    reply({ id, result: await does(...given) });
  } catch (failure) {
    reply({ id, failure: String((failure as Error).stack ?? failure) });
  }
});
// Nobody looks at it any more.
process.on('disconnect', () => process.exit());
for (const event of ['uncaughtException', 'unhandledRejection'])
  process.on(event, (failure: Error) => reportFault(`${event}: ${failure?.stack ?? failure}`));

const bundle = readFileSync(`dist/phones/${setup.os}.js`, 'utf8');
emulateHermes();
Object.assign(globalThis, nativeGlobals);
runInThisContext(bundle, { filename: `${setup.os}.js` });
callJavaScript(
  'AppRegistry',
  'runApplication',
  'main',
  { rootTag: 11, initialProps: {}, fabric: true },
  1,
);
