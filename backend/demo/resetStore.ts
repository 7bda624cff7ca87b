import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER } from '../ranch/users';
import type { Accounts } from '../store/accounts';
import { Ranch } from '../store/ranch';
import type { Store } from '../store/store';
import { bigHerd, type Size } from './bigHerd';
import { createCalendar } from './calendar';
import { createDemoRanch } from './demoRanch';

/** What the demo owner finds: a ranch of two years, nothing yet, or a herd of a size. */
export type RanchSize = 'demo' | 'empty' | Size;

const DEMO_RANCH = 1;

/** The demo ranch's own people get the password of this start, whatever their address is by now. */
export const resetDemoPasswords = (store: Store, accounts: Accounts, password: string) => {
  for (const { isDemo, email } of new Ranch(store, DEMO_RANCH).all('user')) {
    if (isDemo) accounts.givePassword(email, password);
  }
};

const TWO_YEARS = 730;

/** The last ranch that was settled in this process: tests ask for the same one again and again. */
let last: { name: string; copy: ReturnType<Store['copy']> } | undefined;

/** Empties the store and gives the demo owner a ranch. */
export const resetStore = (store: Store, accounts: Accounts, size: RanchSize, password: string) => {
  store.empty();
  const today = new Date().toISOString().slice(0, 10);
  const name = JSON.stringify([size, password, today]);
  if (last?.name === name) return store.paste(last.copy);
  store.past = createCalendar(Date.now()).at(-TWO_YEARS - 1);
  try {
    store.transaction(() => {
      const ranch = createRanch(store, 'Green Valley Dairy');
      const { id } = addUser(
        accounts,
        ranch,
        {
          fullName: 'Sam Miller',
          email: 'owner@example.com',
          languageId: 1,
          roleId: OWNER,
          isEmailVerified: true,
          isDemo: true,
        },
        password,
      );
      if (size === 'demo') createDemoRanch(store, accounts, ranch, id, password);
      else if (size !== 'empty') bigHerd(store, ranch, id, size);
    });
  } finally {
    store.past = undefined;
  }
  if (size === 'demo') last = { name, copy: store.copy() };
};
