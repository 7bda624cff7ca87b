import { randomBytes } from 'node:crypto';
import { mkdirSync } from 'node:fs';
import { startBackend } from '../backend/server';
import { isServerReachableFromNetwork, serverListenAddress } from './serverListenAddress';
import { buildWeb, WEB_ROOT } from './webBuild';

const DATA_FILE = 'data/ranch.sqlite';

const port = Number(process.env.PORT ?? 4000);
/**
 * The development server has a default password, which anyone can read in the documentation. It is
 * therefore used only if no other device can connect to the server.
 */
const demoPassword =
  process.env.DEMO_PASSWORD ||
  (isServerReachableFromNetwork ? randomBytes(9).toString('base64url') : 'demo-ranch-1');
/**
 * With the option `--no-web`, the script does not build the app for browsers. The bundler then
 * serves the app and reloads changed code.
 */
const development = process.argv.includes('--no-web');
const fresh = process.argv.includes('--fresh');

/**
 * Returns a message for the developer that explains how to solve an error at the start of the
 * development server.
 */
function advice(error: NodeJS.ErrnoException): string {
  if (error.code === 'EADDRINUSE')
    return `Port ${port} is taken. Choose another one: PORT=${port + 1} npm start`;
  if (error.code === 'EACCES') return `Port ${port} is not allowed. Choose one above 1023.`;
  if (error.code === 'ERR_SQLITE_ERROR')
    return `The ranch's data in ${DATA_FILE} cannot be read (${error.message}). Begin anew: npm start -- --fresh`;
  return error.message;
}

try {
  if (!Number.isInteger(port) || port < 0 || port > 65535)
    throw new Error(`PORT has to be a number from 1 to 65535, not "${process.env.PORT}".`);
  if (!development) await buildWeb();
  mkdirSync('data', { recursive: true });
  const backend = await startBackend({
    port,
    host: serverListenAddress,
    file: DATA_FILE,
    fresh,
    demoPassword,
    ...(!development && { webRoot: WEB_ROOT }),
  });
  const address = backend.url.replace('127.0.0.1', 'localhost');
  console.log(`
${development ? `The back end is ready at ${address}; the bundler says where the application is.` : `Ranch Records is ready: ${address}`}
Sign in as owner@example.com with the password ${demoPassword}
`);
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void backend.close().then(() => process.exit(0)));
  }
} catch (error) {
  console.error(advice(error as NodeJS.ErrnoException));
  process.exit(1);
}
