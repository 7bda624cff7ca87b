import type { PushService } from './fakeServices/pushService';
import type { SentMail } from './fakeServices/sentMails';
import type { BackgroundJobs } from './reports/backgroundJobs';
import type { Accounts } from './store/accounts';
import type { LoginThrottle } from './store/loginThrottle';
import type { Store } from './store/store';

/** What the back end's parts share while it runs. */
export interface SharedServices {
  store: Store;
  accounts: Accounts;
  guesses: LoginThrottle;
  mails: SentMail[];
  pushes: PushService;
  jobs: BackgroundJobs;
}
