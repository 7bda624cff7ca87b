import { getChromiumPath } from '../../scripts/chromiumPath';
import { buildWeb } from '../../scripts/webBuild';

/**
 * Builds the web app before the browser tests. `getChromiumPath` fails early if there is no
 * Chromium.
 */
export default async function setup() {
  getChromiumPath();
  await buildWeb();
}
