import type { BackgroundJobs } from './outside/backgroundJobs';
import type { Mail } from './outside/mails';
import type { PushService } from './outside/pushService';
import type { Accounts } from './store/accounts';
import type { LoginThrottle } from './store/loginThrottle';
import type { Store } from './store/store';

/** What the back end's parts share while it runs. */
export interface Services {
  store: Store;
  accounts: Accounts;
  guesses: LoginThrottle;
  mails: Mail[];
  pushes: PushService;
  jobs: BackgroundJobs;
}
