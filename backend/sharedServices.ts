import type { PushService } from './fakeServices/pushService';
import type { SentMail } from './fakeServices/sentMails';
import type { JobsAfterResponse } from './reports/jobsAfterResponse';
import type { Accounts } from './store/accounts';
import type { LoginThrottle } from './store/loginThrottle';
import type { Store } from './store/store';

/** Objects that the server creates once and that all requests use, such as the database. */
export interface SharedServices {
  store: Store;
  accounts: Accounts;
  loginThrottle: LoginThrottle;
  sentMails: SentMail[];
  pushService: PushService;
  backgroundJobs: JobsAfterResponse;
}
