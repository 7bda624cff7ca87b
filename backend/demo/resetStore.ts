import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER_ROLE_ID } from '../ranch/users';
import type { Accounts } from '../store/accounts';
import { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { createDemoDateConverters } from './demoDates';
import { createDemoRanch } from './demoRanch';
import { createPerformanceTestHerd, type HerdSize } from './performanceTestHerd';

/**
 * Data that the server creates for the demo owner: a ranch with records of two years, a ranch
 * without records, or a herd of a given size.
 */
export type DemoDataKind = 'demo' | 'empty' | HerdSize;

const DEMO_RANCH = 1;

/**
 * Sets the password of all users that were created with the demo ranch, even if they have changed
 * their email address.
 */
export const resetDemoPasswords = (store: Store, accounts: Accounts, password: string) => {
  for (const { isDemo, email } of new RanchStore(store, DEMO_RANCH).all('user')) {
    if (isDemo) accounts.ensurePassword(email, password);
  }
};

const TWO_YEARS_IN_DAYS = 730;

/**
 * Database rows of the last demo ranch that was created. They are reused, because tests create the
 * same ranch many times.
 */
let cachedRanch: { key: string; rows: ReturnType<Store['exportRows']> } | undefined;

/** Deletes all data of the server and creates the demo owner with a ranch. */
export const resetStore = (
  store: Store,
  accounts: Accounts,
  content: DemoDataKind,
  password: string,
) => {
  store.deleteAll();
  const today = new Date().toISOString().slice(0, 10);
  const key = JSON.stringify([content, password, today]);
  if (cachedRanch?.key === key) return store.importRows(cachedRanch.rows);
  store.simulatedNow = createDemoDateConverters(Date.now()).timestamp(-TWO_YEARS_IN_DAYS - 1);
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
          roleId: OWNER_ROLE_ID,
          isEmailVerified: true,
          isDemo: true,
        },
        password,
      );
      if (content === 'demo') createDemoRanch(store, accounts, ranch, id, password);
      else if (content !== 'empty') createPerformanceTestHerd(store, ranch, id, content);
    });
  } finally {
    store.simulatedNow = undefined;
  }
  if (content === 'demo') cachedRanch = { key, rows: store.exportRows() };
};
