import { subDays } from 'date-fns/subDays';
import { subHours } from 'date-fns/subHours';
import { subMonths } from 'date-fns/subMonths';
import { t } from '@/localization/i18n';
import { getAnimalCardLines } from './animalCardLines';

const units = { WeightUnit: 'lbs', CurrencyUnit: '$', AreaUnit: 'ac' };
const march = new Date(2024, 2, 5).getTime();

type Line = Parameters<typeof getAnimalCardLines>[1];
/** Returns the texts on an animal's card that has only one line. */
const textsOf = (line: object, animal: object, place?: 'dashboard') =>
  getAnimalCardLines(animal, { smartCard: [line] } as Line, units, t, place).map(
    ({ label, text }) => [label, text].join(': '),
  );

beforeAll(() => {
  jest.spyOn(console, 'log').mockImplementation();
});

const weight = { icon: 'WEIGHTICONSVG', func: 'getWeightCattle' };
const current = { ...weight, func: 'getCurrentWeightSmartCard' };
const owner = { labelsValue: 'animalOwnershipType', func: 'getOwnerShipSmartCard' };
const age = { labels: 'AGE', value: 'birthDate', func: 'calculateAge' };
const bought = { animalOwnershipType: 'Purchase', animalOwnershipTypeId: 1, purchaseDate: march };
const answers = (...entries: [string, unknown][]) => ({
  activityFormData: entries.map(([dataKey, dataValue]) => ({ dataKey, dataValue })),
});

test.each<[string, object, object, string]>([
  [
    'the last weight with its day',
    weight,
    { weight: 1250.5, weightDate: march },
    'Weight: 1,250.5 lbs on 05 Mar, 2024',
  ],
  ['the best known weight', weight, { yearlingWeight: 800 }, 'Yearling Weight: 800 lbs'],
  ['no weight at all', weight, {}, 'Weight: N/A'],
  ['no other than the current weight', current, { birthWeight: 80 }, 'Weight: N/A'],
  ['a price', owner, { ...bought, purchasePrice: 1500 }, 'Purchase: 05 Mar, 2024  |  $1,500'],
  ['a purchase without a price', owner, bought, 'Purchase: 05 Mar, 2024'],
  [
    'whose it is',
    owner,
    { animalOwnershipType: 'Raised', animalOwnershipTypeId: 2, ownersName: 'Ann' },
    'Raised: Ann',
  ],
  ['an age in years', age, { birthDate: subMonths(new Date(), 31) }, 'Age: 2y'],
  ['an age in months', age, { birthDate: subMonths(new Date(), 7) }, 'Age: 7m'],
  ['an age in days', age, { birthDate: subDays(new Date(), 12) }, 'Age: 12d'],
  ['a newborn', age, { birthDate: subHours(new Date(), 5) }, 'Age: 1d'],
  ['no age before the birth', age, { birthDate: subDays(new Date(), -1) }, 'Age: N/A'],
  [
    'the first of several answers',
    { labels: 'RESULT', jsonKey: ['ExamResult', 'Result'] },
    answers(['Result', 'Fit'], ['ExamResult', 'Unfit']),
    'Result: Fit',
  ],
  [
    'the name of what was answered',
    { labels: 'FEED', value: 'ActivityFeed' },
    answers(['ActivityFeedName', 'Hay']),
    'FEED: Hay',
  ],
  [
    'where it stands',
    { labels: 'PASTURE', value: 'pastureName' },
    { pastureObj: { name: 'Creek' } },
    'Location: Creek',
  ],
  ['no value for an unknown format', { labels: 'AGE', func: 'constructor' }, {}, 'Age: N/A'],
])('a card shows %s', (_, line, animal, text) => {
  expect(textsOf(line, animal)).toEqual([text]);
});

test('a line is shown in the list, on the dashboard or in both', () => {
  const line = { labels: 'SEX', value: 'animalGender' };
  const lineCounts = ['1', '2', '3', '4', undefined].map((display) => [
    textsOf({ ...line, display }, {}).length,
    textsOf({ ...line, display }, {}, 'dashboard').length,
  ]);
  expect(lineCounts).toEqual([
    [1, 0],
    [0, 1],
    [1, 1],
    [0, 0],
    [1, 0],
  ]);
});

test('the date of the last weighing is shown only once, with the weight', () => {
  const last = { labels: 'LAST_FEEDING_DATE', value: 'activityDate', func: 'activityDateFormat' };
  const textsOf = (animal: object) =>
    getAnimalCardLines(animal, { smartCard: [weight, last] } as Line, units, t).map(
      ({ text }) => text,
    );
  const weighed = { weight: 900, weightDate: march };
  expect(textsOf({ ...weighed, activityDate: march })).toEqual(['900 lbs on 05 Mar, 2024']);
  // If it is unknown when the animal was weighed, the date of the activity must not stand beside
  // the weight.
  expect(textsOf({ weight: 900, activityDate: march })).toEqual(['900 lbs', '05 Mar, 2024']);
});
