import { buildWeb, exportFor } from './webBuild';

/** Proves that the application can be built for every device that it runs on. */
await buildWeb();
await exportFor('android', 'dist/android');
await exportFor('ios', 'dist/ios');
