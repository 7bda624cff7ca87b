import { ACTIVITY_TYPE_ID, type ActivityKind } from '@/constants/activityKinds';
import { database } from '@/database/database';
import { t } from '@/localization/i18n';
import type { Animal } from '@/store/recordTypes';
import {
  findIneligibilityReason,
  getEligibleAnimalFilters,
  isHighlightedAsIneligible,
  leaveOutImpossible,
} from './animalEligibility';
import { breeding } from './kinds/breeding';

/** Creates an active animal of the given type. */
const animal = (animalTypeId: number, more: Partial<Animal> = {}) =>
  ({ id: 'a', sv_id: 5, visualId: 'A-1', animalStatusId: 1, animalTypeId, ...more }) as Animal;
const bull = animal(1);
/** Castration changes the sex of a bull to steer, but not its type. */
const steer = animal(1, { animalGenderId: 3 });
const openCow = animal(2, { breedStatusId: 1 });
const exposedCow = animal(2, { breedStatusId: 2 });
const pregnantCow = animal(2, { breedStatusId: 3 });
const bullCalf = animal(3, { animalGenderId: 1 });
const heiferCalf = animal(3, { animalGenderId: 2 });
const weaned = animal(3, { animalGenderId: 2, weaningDate: 1 });
const heifer = animal(4, { breedStatusId: 3 });
const sold = { animalStatusId: 3 };
const reference = { animalStatusId: 4 };

beforeAll(() => database.open());

test.each<[ActivityKind, Animal[], string | undefined]>([
  ['pastureMovement', [bull], undefined],
  ['pastureMovement', [{ ...bull, ...sold }], 'The animal A-1 is ineligible'],
  ['breeding', [heiferCalf, openCow], undefined],
  ['breeding', [openCow, pregnantCow], '1 out of 2 animals are ineligible'],
  ['pregnancyCheck', [exposedCow], undefined],
  ['pregnancyCheck', [openCow], 'The animal A-1 is ineligible'],
  ['weaning', [bullCalf, heiferCalf, weaned, weaned, bullCalf], '2 out of 5'],
  ['castration', [bull, bullCalf], undefined],
  ['castration', [{ ...bullCalf, ...sold }], 'The animal A-1 is ineligible'],
  ['castration', [steer], 'The animal A-1 is ineligible'],
  ['recordHeat', [openCow, heiferCalf, bull], '1 out of 3'],
  ['deadAnimal', [{ ...bull, ...reference }], undefined],
  ['deadAnimal', [{ ...bull, ...sold }], 'not eligible for dead animal'],
  ['promoteToBull', [], undefined],
  ['promoteToBull', [heiferCalf], 'promoting to bull'],
  ['promoteToCow', [{ ...heifer, ...sold }], undefined],
  ['promoteToCow', [bullCalf], 'promoting to cow'],
  ['replacementHeifer', [bull], 'eligible'],
  ['semenCollection', [bullCalf], undefined],
  ['semenCollection', [openCow], 'not eligible for Semen Collection'],
  ['feeding', [{ ...bull, ...sold }], undefined],
  ['calving', [pregnantCow, pregnantCow], 'on multiple animals'],
  ['calving', [bull], 'not eligible for calving'],
  ['calving', [openCow], 'The cow is not pregnant'],
  ['calving', [heifer], 'no breeding record'],
])('%s of %j', async (kind, animals, text) => {
  const objection = await findIneligibilityReason(ACTIVITY_TYPE_ID[kind], animals, t);
  if (text) expect(objection?.text).toContain(text);
  else expect(objection).toBeUndefined();
});

test.each<[ActivityKind, Animal[], Animal[]]>([
  ['castration', [bullCalf, heiferCalf, steer, openCow, bull], [bullCalf, bull]],
  ['castration', [steer], [steer]],
  ['breeding', [openCow, bull, bullCalf, heiferCalf], [openCow, heiferCalf]],
  ['pregnancyCheck', [pregnantCow, steer, heifer], [pregnantCow, heifer]],
  ['weightMeasurement', [bull, openCow], [bull, openCow]],
])('%s leaves out animals for which it is not possible', (kind, animals, expected) => {
  expect(leaveOutImpossible(animals, ACTIVITY_TYPE_ID[kind])).toEqual(expected);
});

test('there is no warning for the calving of a cow with a breeding record', async () => {
  await database.write((writer) =>
    breeding.manager.insert(writer, [{ animalId: 5, animalLocalId: 'a', activityTypeId: 10 }]),
  );
  expect(await findIneligibilityReason(ACTIVITY_TYPE_ID.calving, [pregnantCow], t)).toBeUndefined();
});

test('planned activities are checked less, and the animal list has its own rules', async () => {
  expect(
    await findIneligibilityReason(ACTIVITY_TYPE_ID.recordHeat, [bull], t, { planned: true }),
  ).toBeUndefined();
  expect(
    await findIneligibilityReason(ACTIVITY_TYPE_ID.calving, [heifer], t, { planned: true }),
  ).toBeUndefined();
  expect(isHighlightedAsIneligible(heiferCalf, ACTIVITY_TYPE_ID.breeding)).toBe(true);
  expect(isHighlightedAsIneligible({ ...bull, ...sold }, ACTIVITY_TYPE_ID.feeding)).toBe(true);
  expect(isHighlightedAsIneligible({ ...bull, ...sold }, ACTIVITY_TYPE_ID.pastureMaintenance)).toBe(
    false,
  );
  expect(getEligibleAnimalFilters(ACTIVITY_TYPE_ID.weaning)).toEqual({
    STATUS: [1],
    TYPE: [3],
    WEANING_STATUS: 2,
    ACTIVITY_TABLE_NAME: 'weaningActivity',
  });
  expect(getEligibleAnimalFilters(ACTIVITY_TYPE_ID.pastureMaintenance)).toEqual({});
  // An unknown activity type also needs the filter `ACTIVITY_TABLE_NAME`, because only this filter
  // tells the animal list that the user is selecting animals for an activity.
  const unknownTypeId = 999;
  expect(getEligibleAnimalFilters(unknownTypeId)).toEqual({
    STATUS: [1],
    ACTIVITY_TABLE_NAME: 'newTreatment',
  });
});
