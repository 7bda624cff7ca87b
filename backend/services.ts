import type { PushService } from './fakeServices/pushService';
import type { SentMail } from './fakeServices/sentMails';
import type { BackgroundJobs } from './reports/backgroundJobs';
import type { Accounts } from './store/accounts';
import type { LoginThrottle } from './store/loginThrottle';
import type { Store } from './store/store';

/** Objects that all requests to the running server share. */
export interface SharedServices {
  store: Store;
  accounts: Accounts;
  loginThrottle: LoginThrottle;
  sentMails: SentMail[];
  pushService: PushService;
  backgroundJobs: BackgroundJobs;
}
