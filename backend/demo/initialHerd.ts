/*
 * Builds the animals that the demo ranch starts with. The bulls behind bought semen and the
 * ranch's own bull come first, because their Sire values are needed to give the cows and heifers
 * their fathers. Cows are then added from oldest to youngest, so that earlier ones can be dams of
 * later ones, and heifers take their dams from the finished list. Birth, calving and purchase days
 * are all counted from firstDay.
 */
import {
  ANIMAL_GENDER,
  ANIMAL_TYPE,
  BREEDING_STATUS,
  PURCHASED_OWNERSHIP_ID,
} from '../ranch/animalPropertyIds';
import { addAnimalDefaults } from '../ranch/animalRecords';
import { BREEDS, chooseRandomBreed } from './breedWeightsAndEarTags';
import { addToHerd, chooseSire, type DemoFarm, type Sire } from './demoHerd';

const COWS = 42;
const HEIFERS = 14;
const YEAR = 365;

/**
 * Bulls of other ranches whose semen the demo ranch has bought. They are recorded as sires for the
 * pedigrees.
 */
const SIRES_BY_SEMEN = [
  { visualId: 'HO7412', name: 'Ridgeway Atlas', breed: 'holstein' },
  { visualId: 'HO8033', name: 'Ridgeway Comet', breed: 'holstein' },
  { visualId: 'JE2210', name: 'Meadowlark Duke', breed: 'jersey' },
  { visualId: 'BS1179', name: 'Alpine Victor', breed: 'brownSwiss' },
] as const;

/** Id of the status for animals that have a record but don't live on the ranch. */
const REFERENCE_STATUS = 4;

/**
 * These functions run before the farm has its sires, since two of them produce those sires.
 */
type FarmWithoutSires = Omit<DemoFarm, 'sires'>;

/**
 * Adds the bulls straight to the ranch's records and not through addToHerd, as they don't live on
 * the ranch.
 */
export const addSiresOfBoughtSemen = (
  { ranch, dates }: FarmWithoutSires,
  firstDay: number,
): Sire[] =>
  SIRES_BY_SEMEN.map(({ breed, ...fields }, index) => {
    // Each bull is 100 days older than the one before: the first is born 4380 days before
    // firstDay, the fourth 4680.
    const birthDate = dates.utc(firstDay - 12 * YEAR - 100 * index, 12);
    const bull = {
      ...fields,
      birthDate,
      animalTypeId: ANIMAL_TYPE.bull,
      animalStatusId: REFERENCE_STATUS,
    };
    return {
      id: ranch.add('animal', addAnimalDefaults({ ...bull, breedId: BREEDS[breed].id })).id,
      breed,
    };
  });

/**
 * The bull is 700 days old on the first day and was bought 90 days before it. Unlike the sires of
 * bought semen, he joins the herd.
 */
export const addOwnBull = (farm: FarmWithoutSires, firstDay: number): Sire => {
  const born = firstDay - 700;
  return addToHerd(
    farm,
    {
      breed: 'holstein',
      isFemale: false,
      born,
      isWeaned: true,
      isCastrated: true,
      isYearling: true,
    },
    {
      name: 'Bruno',
      animalTypeId: ANIMAL_TYPE.bull,
      pastureId: farm.pastureIds['Oak Ridge'],
      cattleGroupIds: [farm.groupIds.Bulls],
      animalOwnershipTypeId: PURCHASED_OWNERSHIP_ID,
      ownersName: '',
      purchaseDate: farm.dates.utc(firstDay - 90, 12),
      purchasePrice: 3400,
      purchaseWeight: 1310,
      weight: 1390,
      financeVendorId: 2,
    },
  );
};

/**
 * Adds the cows and heifers that the demo ranch has on its first day. The oldest cows are the dams
 * of the younger animals.
 */
export const addInitialHerd = (farm: FarmWithoutSires, sires: Sire[], firstDay: number) => {
  const { random, dates, pastureIds, groupIds } = farm;
  // The descending order matters: a dam must already be in the herd when her daughter is added.
  const ages = Array.from({ length: COWS }, () => random.whole(2, 8)).sort((a, b) => b - a);
  for (const [index, years] of ages.entries()) {
    const born = firstDay - years * YEAR - random.whole(20, 340);
    // A dam must be more than 2.2 * 365 = 803 days older. The first cows find none, so dam can
    // stay undefined even when the draw asks for one.
    const dams = farm.herd.filter((dam) => dam.born < born - 2.2 * YEAR);
    const dam = random.happens(0.6) ? random.pickOne(dams) : undefined;
    // Two thirds of the cows calve half a year before the other cows, so that the ranch has milk
    // all year.
    const dueOn = firstDay + (index % 3 === 0 ? random.whole(205, 265) : random.whole(3, 62));
    // A cow due in 40 days starts dry in the Dry Cow Lot, and her last calving was 325 days ago.
    // Those due in 205 days or more start in the milking herd. The flag also picks pasture and
    // group below, which keeps the three in step.
    const isDry = dueOn - firstDay < 60;
    const breed = dam?.breed ?? chooseRandomBreed(random);
    addToHerd(
      farm,
      {
        breed,
        isFemale: true,
        born,
        isWeaned: true,
        isYearling: true,
        hasCalved: true,
        isDry,
        calvedOn: dueOn - YEAR,
        sire: chooseSire(breed, sires, random),
        dueOn,
      },
      {
        animalTypeId: ANIMAL_TYPE.cow,
        breedStatusId: BREEDING_STATUS.pregnant,
        expectedCalvingDate: dates.date(dueOn),
        damId: dam?.id ?? 0,
        sireId: dam ? chooseSire(breed, sires, random).id : 0,
        pastureId: pastureIds[isDry ? 'Dry Cow Lot' : 'Home Paddock'],
        cattleGroupIds: [groupIds[isDry ? 'Dry Cows' : 'Milking Herd']],
      },
    );
  }
  // The copy fixes the choice of dams before heifers are added to the same herd.
  const cows = [...farm.herd];
  for (let index = 0; index < HEIFERS; index += 1) {
    const born = firstDay - random.whole(90, 420);
    // A heifer born 100 days before firstDay needs a dam born more than 903 days before it. Her
    // breed comes from this dam, so there must be one.
    const dam = random.pickOne(cows.filter((cow) => cow.isFemale && cow.born < born - 2.2 * YEAR));
    // At 400 days she is a replacement heifer with gender 0; at 200 days she is a calf with the
    // heifer gender.
    const isYearling = firstDay - born > YEAR;
    addToHerd(
      farm,
      { breed: dam.breed, isFemale: true, born, isWeaned: true, isYearling },
      {
        animalTypeId: isYearling ? ANIMAL_TYPE.replacementHeifer : ANIMAL_TYPE.calf,
        animalGenderId: isYearling ? 0 : ANIMAL_GENDER.heifer,
        breedStatusId: BREEDING_STATUS.open,
        damId: dam.id,
        sireId: chooseSire(dam.breed, sires, random).id,
        pastureId: pastureIds['Heifer Hill'],
        cattleGroupIds: [groupIds.Heifers],
      },
    );
  }
};
