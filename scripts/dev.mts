import { spawn } from 'node:child_process';
import { networkInterfaces } from 'node:os';
import { host, isReachableFromNetwork } from './host';

/** The back end as `npm start` runs it, beside the bundler with fast refresh. */
const port = process.env.PORT ?? '4000';

/** By which name or number devices know this machine. */
function reached() {
  if (!isReachableFromNetwork) return 'localhost';
  const numbers = Object.values(networkInterfaces()).flatMap((known) => known ?? []);
  const outer = numbers.find(({ family, internal }) => family === 'IPv4' && !internal);
  return host === '0.0.0.0' && outer ? outer.address : host;
}

const inherit = { stdio: 'inherit' } as const;
const backend = spawn('tsx', ['scripts/start.mts', '--no-web'], inherit);
const bundler = spawn(
  'expo',
  ['start', '--web', isReachableFromNetwork ? '--lan' : '--localhost'],
  {
    ...inherit,
    env: { ...process.env, API_URL: process.env.API_URL ?? `http://${reached()}:${port}/api` },
  },
);

const stop = () => {
  backend.kill();
  bundler.kill();
};
backend.once('exit', stop);
bundler.once('exit', stop);
process.once('SIGINT', stop);
