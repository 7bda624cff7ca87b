import { spawn } from 'node:child_process';

/** The back end as `npm start` runs it, beside the bundler with fast refresh. */
const port = process.env.PORT ?? '4000';
const inherit = { stdio: 'inherit' } as const;
const backend = spawn('tsx', ['scripts/start.mts', '--no-web'], inherit);
const bundler = spawn('expo', ['start', '--web'], {
  ...inherit,
  env: { ...process.env, API_URL: process.env.API_URL ?? `http://localhost:${port}/api` },
});

const stop = () => {
  backend.kill();
  bundler.kill();
};
backend.once('exit', stop);
bundler.once('exit', stop);
process.once('SIGINT', stop);
