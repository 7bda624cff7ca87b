import type { Jobs } from './outside/jobs';
import type { Mail } from './outside/mails';
import type { Pushes } from './outside/pushes';
import type { Accounts } from './store/accounts';
import type { Guesses } from './store/guesses';
import type { Store } from './store/store';

/** What the back end's parts share while it runs. */
export interface Services {
  store: Store;
  accounts: Accounts;
  guesses: Guesses;
  mails: Mail[];
  pushes: Pushes;
  jobs: Jobs;
}
