import { chromiumPath } from '../../scripts/chromium';
import { buildWeb } from '../../scripts/webBuild';

/** Journeys walk through the application as it is served: built, in a real browser. */
export default async function setup() {
  chromiumPath();
  await buildWeb();
}
