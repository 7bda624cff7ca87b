import { synced, until } from '../helpers/inside';
import { everyScreen, openWithSamples, tabs } from '../journeys/allScreens';
import { signIn } from './phone';
import { eachPhone, openPhone, openRanch } from './ranch';

test('every screen opens on every phone, and has a way back', () =>
  eachPhone(async (os) => {
    const phone = openPhone(await openRanch(), { os });
    const visit = { page: phone };
    await signIn(phone);
    await synced(visit);

    for (const name of everyScreen) {
      const before = await phone.depth();
      await openWithSamples(visit, name);
      if (!tabs.has(name)) await until(async () => (await phone.depth()) > before);
      await phone.calm();
      if (tabs.has(name)) continue;
      await phone.tap(/^(Back|Close)$/);
      await until(async () => (await phone.depth()) === before);
    }
  }));
