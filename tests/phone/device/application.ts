import { readFileSync } from 'node:fs';
import process from 'node:process';
import { runInThisContext } from 'node:vm';
import { call } from '../native/events';
import { emulateHermes } from './engine';
import { reportFault, setup } from './hardware';
import { nativeSide } from './nativeSide';
import { type UserActions, userActions } from './userActions';

// The process of one phone: runs the application's bundle, and does what a journey asks for.

/** What a journey wants done, by the name of a hand. */
export interface Wish {
  id: number;
  hand: keyof UserActions;
  given: unknown[];
}

export type Reply = { id: number } & ({ result: unknown } | { failure: string });

const reply = (message: Reply) => process.send?.(message);

process.on('message', async ({ id, hand, given }: Wish) => {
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
Object.assign(globalThis, nativeSide);
runInThisContext(bundle, { filename: `${setup.os}.js` });
call('AppRegistry', 'runApplication', 'main', { rootTag: 11, initialProps: {}, fabric: true }, 1);
