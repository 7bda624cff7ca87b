import { chromiumPath } from '../../scripts/chromium';
import { buildWeb } from '../../scripts/webBuild';

/** Builds the web app before the browser tests. `chromiumPath` fails early if there is no Chromium. */
export default async function setup() {
  chromiumPath();
  await buildWeb();
}
