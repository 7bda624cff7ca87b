import { setTimeout } from 'node:timers/promises';
import { createSignedInClient } from '../../backend/apiClientForTests';
import { translate } from '../../backend/catalogue/translations';
import { waitForSync } from '../helpers/waitUntilAndWaitForSync';
import {
  openScreenWithSampleData,
  screenNames,
  tabNames,
} from '../journeys/openScreenWithSampleData';
import type { PhoneScreen, PhoneSetup } from './device/phoneState';
import { type Phone, signIn } from './phoneProcess';
import { openPhone, startTestServer } from './startServersAndPhones';

// French has the longest words of the app's languages.
const FRENCH = 3;
const fr = (text: string) => translate('fr', text);
const backButton = new RegExp(`^(${fr('Back')}|${fr('Close')})$`);
const field = (label: string) => new RegExp(`^${fr(label)}, `);
const filters = new RegExp(`^${fr('Filters')}`);
const week = new RegExp(`^${fr('Week')}`);

/** Sheets and other content of a screen, with the buttons that open them. */
const openers: [screen: string, ...buttons: (string | RegExp)[]][] = [
  ['Dashboard', fr('Menu')],
  ['AddAnimal', field('Breed')],
  ['AddAnimal', field('Breed'), fr('Add New Breed')],
  ['AddAnimal', fr('Tap to add more information')],
  ['Feeding', field('Date')],
  ['CreateEvent', field('Date & Time')],
  ['Cattle', new RegExp(`^${fr('Select')} H005`)],
  ['Cattle', filters],
  ['AnimalDetails', fr('View')],
  ['AnimalDetails', fr('History')],
  ['AnimalDetails', fr('Edit')],
  ['Calenders', week],
  ['Calenders', week, fr('Month')],
  ['Calenders', week, fr('Day')],
  ['Finance Management', fr('History')],
  ['Add Expense / Income', fr('Expense')],
  ['GroupManagement', fr('Add New Group')],
  ['UserManagement', fr('Add Worker')],
  ['MyProfile', fr('Change Password')],
  ['PastureManagement', filters],
  ['PastureManagement', fr('Map View')],
  ['Record Heat Activity', field('Behaviour Indicating Heat')],
  ['NewTreatmentActivity', field('Diagnosis')],
  ['CalvingActivity', fr('Add Calf')],
  ['DetailPasture', fr('Cattle Listing')],
];

const small = {
  width: 360,
  height: 640,
  // The navigation bar has three buttons.
  insets: { top: 24, right: 0, bottom: 48, left: 0 },
  keyboardHeight: 260,
};
const smallIphone = {
  width: 375,
  height: 667,
  insets: { top: 20, right: 0, bottom: 0, left: 0 },
  keyboardHeight: 260,
};
const sideways = {
  width: 740,
  height: 360,
  // The navigation bar is at the right side.
  insets: { top: 24, right: 48, bottom: 0, left: 0 },
  keyboardHeight: 200,
};
const phones: [os: PhoneSetup['os'], screen?: Omit<PhoneScreen, 'textScale'>][] = [
  ['android', small],
  ['android', sideways],
  ['android'],
  ['ios', smallIphone],
];

async function findFaultsOfAllScreens(phone: Phone): Promise<string[]> {
  const session = { page: phone };
  await signIn(phone);
  await waitForSync(session);
  // Some ranches have long ear tags.
  await phone.sql(`UPDATE animal SET visualId = visualId || '-2210'`);
  const { os, screen } = phone.setup;
  const all: string[] = [];
  const check = async (place: string) => {
    await phone.waitForStillScreen();
    let faults = await phone.findLayoutFaults();
    if (faults.length > 0) {
      // Some buttons ignore taps for a moment after they have appeared.
      await setTimeout(1000);
      faults = await phone.findLayoutFaults();
    }
    for (const fault of faults)
      all.push(`${place}: ${fault} (${os}, ${screen.width} points, text size ${screen.textScale})`);
  };
  for (const name of screenNames) {
    await openScreenWithSampleData(session, name);
    await check(name);
    if (!tabNames.has(name)) await phone.tap(backButton);
  }
  for (const [name, ...buttons] of openers) {
    // Another screen closes the sheets of the previous one.
    await openScreenWithSampleData(session, 'ContactUs');
    await openScreenWithSampleData(session, name);
    for (const button of buttons) await phone.tap(button);
    await check([name, ...buttons].join(' > '));
  }
  // If an hour has several tasks, the week shows one of them and a button such as "2 More". The number
  // depends on the time of the test, because the demo ranch has tasks at some hours.
  await phone.sql(`UPDATE calendars SET dueDate = unixepoch() * 1000
    WHERE id IN (SELECT id FROM calendars WHERE isSystemGenerated = 0 LIMIT 3)`);
  await openScreenWithSampleData(session, 'Calenders');
  await phone.waitForText(new RegExp(`^\\d+ ${fr('More')}$`, 'i'));
  await check('Calenders with several tasks in an hour');
  // Reports a fault if the keyboard or a button covers the field.
  await openScreenWithSampleData(session, 'Feeding');
  await phone.type(fr('Notes'), 'x');
  await openScreenWithSampleData(session, 'AddAnimal');
  await phone.tap(field('Breed'));
  await phone.tap(fr('Add New Breed'));
  await phone.type(fr('Breed Name'), 'Zebu');
  await openScreenWithSampleData(session, 'WeightManagementActivity');
  await phone.type(fr('Avg. Weight'), '900');
  await phone.tap(fr('Edit'));
  await phone.type(fr('Current weight'), '950');
  return all;
}

test('all texts and buttons are whole and within reach, also with large text', async () => {
  const backend = await startTestServer();
  const owner = await createSignedInClient(backend);
  const profile = { userId: 1, fullName: 'Sam Miller', ranchName: 'Green Valley Dairy' };
  await owner.post('/account/edit/user', { ...profile, languageId: FRENCH });
  const faults = await Promise.all(
    phones.flatMap(([os, screen]) =>
      [1, 1.3].map((textScale) =>
        findFaultsOfAllScreens(openPhone(backend, { os, screen: { ...screen, textScale } })),
      ),
    ),
  );
  expect(faults.flat()).toEqual([]);
});
