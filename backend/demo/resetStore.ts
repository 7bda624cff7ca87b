import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER_ROLE } from '../ranch/users';
import type { Accounts } from '../store/accounts';
import { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { createBigHerd, type HerdSize } from './bigHerd';
import { createDemoCalendar } from './calendar';
import { createDemoRanch } from './demoRanch';

/** What the demo owner finds: a ranch of two years, nothing yet, or a herd of a size. */
export type RanchContent = 'demo' | 'empty' | HerdSize;

const DEMO_RANCH = 1;

/** The demo ranch's own people get the password of this start, whatever their address is by now. */
export const resetDemoPasswords = (store: Store, accounts: Accounts, password: string) => {
  for (const { isDemo, email } of new RanchStore(store, DEMO_RANCH).all('user')) {
    if (isDemo) accounts.ensurePassword(email, password);
  }
};

const TWO_YEARS = 730;

/** The last ranch that was settled in this process: tests ask for the same one again and again. */
let last: { name: string; copy: ReturnType<Store['exportRows']> } | undefined;

/** Empties the store and gives the demo owner a ranch. */
export const resetStore = (
  store: Store,
  accounts: Accounts,
  size: RanchContent,
  password: string,
) => {
  store.deleteAll();
  const today = new Date().toISOString().slice(0, 10);
  const name = JSON.stringify([size, password, today]);
  if (last?.name === name) return store.importRows(last.copy);
  store.simulatedNow = createDemoCalendar(Date.now()).at(-TWO_YEARS - 1);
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
          roleId: OWNER_ROLE,
          isEmailVerified: true,
          isDemo: true,
        },
        password,
      );
      if (size === 'demo') createDemoRanch(store, accounts, ranch, id, password);
      else if (size !== 'empty') createBigHerd(store, ranch, id, size);
    });
  } finally {
    store.simulatedNow = undefined;
  }
  if (size === 'demo') last = { name, copy: store.exportRows() };
};
