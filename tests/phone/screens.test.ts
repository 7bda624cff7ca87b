import { waitForSync, waitUntil } from '../helpers/waitUntilAndWaitForSync';
import {
  openScreenWithSampleData,
  screenNames,
  tabNames,
} from '../journeys/openScreenWithSampleData';
import { signIn } from './phoneProcess';
import { openPhone, runOnAndroidAndIos, startTestServer } from './startServersAndPhones';

test('every screen opens on Android and iOS and has a working back or close button', () =>
  runOnAndroidAndIos(async (os) => {
    const phone = openPhone(await startTestServer(), { os });
    const session = { page: phone };
    await signIn(phone);
    await waitForSync(session);

    for (const name of screenNames) {
      const depthBefore = await phone.countScreens();
      await openScreenWithSampleData(session, name);
      if (!tabNames.has(name))
        await waitUntil(async () => (await phone.countScreens()) > depthBefore);
      await phone.waitForLoading();
      await phone.tapStatusBar();
      if (tabNames.has(name)) continue;
      await phone.tap(/^(Back|Close)$/);
      await waitUntil(async () => (await phone.countScreens()) === depthBefore);
    }
  }));
