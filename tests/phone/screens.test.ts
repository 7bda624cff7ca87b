import { waitForSync, waitUntil } from '../helpers/runningApp';
import { openWithSampleData, screenNames, tabNames } from '../journeys/allScreens';
import { onBothPhones, openPhone, startTestServer } from './fixtures';
import { signIn } from './phoneProcess';

test('every screen opens on every phone, and has a way back', () =>
  onBothPhones(async (os) => {
    const phone = openPhone(await startTestServer(), { os });
    const visit = { page: phone };
    await signIn(phone);
    await waitForSync(visit);

    for (const name of screenNames) {
      const before = await phone.countScreens();
      await openWithSampleData(visit, name);
      if (!tabNames.has(name)) await waitUntil(async () => (await phone.countScreens()) > before);
      await phone.waitForLoading();
      if (tabNames.has(name)) continue;
      await phone.tap(/^(Back|Close)$/);
      await waitUntil(async () => (await phone.countScreens()) === before);
    }
  }));
