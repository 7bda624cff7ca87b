import { spawn } from 'node:child_process';
import { networkInterfaces } from 'node:os';
import { isServerReachableFromNetwork, serverListenAddress } from './serverListenAddress';

/** Starts the development server and the bundler, which reloads changed code. */
const port = process.env.PORT ?? '4000';

/** Returns the host name or the address at which phones in the network reach this computer. */
function publicHost() {
  if (!isServerReachableFromNetwork) return 'localhost';
  const addresses = Object.values(networkInterfaces()).flatMap(
    (interfaceAddresses) => interfaceAddresses ?? [],
  );
  const externalAddress = addresses.find(({ family, internal }) => family === 'IPv4' && !internal);
  return serverListenAddress === '0.0.0.0' && externalAddress
    ? externalAddress.address
    : serverListenAddress;
}

const inherit = { stdio: 'inherit' } as const;
const backend = spawn('tsx', ['scripts/start.mts', '--no-web'], inherit);
const bundler = spawn(
  'expo',
  ['start', '--web', isServerReachableFromNetwork ? '--lan' : '--localhost'],
  {
    ...inherit,
    env: { ...process.env, API_URL: process.env.API_URL ?? `http://${publicHost()}:${port}/api` },
  },
);

const stop = () => {
  backend.kill();
  bundler.kill();
};
backend.once('exit', stop);
bundler.once('exit', stop);
process.once('SIGINT', stop);
