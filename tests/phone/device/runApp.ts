import { readFileSync } from 'node:fs';
import process from 'node:process';
import { runInThisContext } from 'node:vm';
import { startLayoutEngine } from './layout';
import { nativeGlobals } from './nativeGlobals';
import { phoneSetup, reportFault } from './phoneState';
import { removeFeaturesMissingInHermes } from './removeFeaturesMissingInHermes';
import { showApp, type UserActions, userActions } from './userActions';

// Entry point of a simulated phone's process. Runs the app's bundle and executes the test's
// commands.

/** Message from a test: calls the function `action` of `userActions`. */
export interface Command {
  id: number;
  action: keyof UserActions;
  parameters: unknown[];
}

export type Reply = { id: number } & ({ result: unknown } | { failure: string });

const reply = (message: Reply) => process.send?.(message);

process.on('message', async ({ id, action, parameters }: Command) => {
  try {
    await appStart;
    const run = userActions[action] as (...parameters: unknown[]) => unknown;
    reply({ id, result: await run(...parameters) });
  } catch (failure) {
    reply({ id, failure: String((failure as Error).stack ?? failure) });
  }
});
// Ends this process when the test process has ended.
process.on('disconnect', () => process.exit());
for (const event of ['uncaughtException', 'unhandledRejection'])
  process.on(event, (failure: Error) => reportFault(`${event}: ${failure?.stack ?? failure}`));

const bundle = readFileSync(`dist/phones/${phoneSetup.os}.js`, 'utf8');
const appStart = startLayoutEngine().then(() => {
  removeFeaturesMissingInHermes();
  Object.assign(globalThis, nativeGlobals);
  runInThisContext(bundle, { filename: `${phoneSetup.os}.js` });
  showApp();
});
