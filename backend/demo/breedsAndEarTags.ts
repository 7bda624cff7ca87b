import type { Animal } from '../store/records';
import type { SeededRandom } from './seededRandom';

const COW_NAMES =
  'Bella Daisy Rosie Buttercup Clover Maggie Molly Ruby Hazel Willow Penny Dolly Ginger Honey Luna Pearl Sadie Stella Olive Ivy Juniper Maple Nellie Opal Peach Poppy Sugar Tilly Violet Winnie Annie Blossom Candy Cinnamon Cocoa Coral Dottie Ella Fern Flora Gracie Gwen Hattie Iris Jasmine Joy Katie Lacey Lily Lottie Mabel Millie Mocha Myrtle Nora Patsy Petunia Pixie Primrose Queenie Rosemary Sage Sally Sophie Tansy Trixie Abby Amber Apple Babette Bonnie Bramble Breezy Cassie Cherry Chloe Claudia Cleo Dahlia Dixie Dora Edith Elsie Emmy Esther Fanny Faye Gertie Goldie Greta Heidi Holly Ida Ingrid Josie June Kiki Klara Lena Lola Lucy Lulu Mandy Marigold Minnie Misty'.split(
    ' ',
  );

/** Ears are tagged with a letter for the year of birth; letters that look like digits are left out. */
const YEAR_LETTERS = 'ABCDEFGHJKLMNPRSTUWXYZ';
const LETTER_A = 2013;

const yearLetter = (year: number) => YEAR_LETTERS[(((year - LETTER_A) % 22) + 22) % 22] ?? 'A';

/** Ids of the list of breeds, with the weights in pounds of a calf and of a grown cow. */
export const BREEDS = {
  holstein: { id: 1, birth: 87, grown: 1480 },
  jersey: { id: 2, birth: 58, grown: 980 },
  brownSwiss: { id: 3, birth: 95, grown: 1420 },
  crossbred: { id: 7, birth: 82, grown: 1390 },
} as const;

export type Breed = keyof typeof BREEDS;

export const randomBreed = (random: SeededRandom): Breed =>
  random.happens(0.72) ? 'holstein' : random.happens(0.6) ? 'jersey' : 'brownSwiss';

export const breedOfCalf = (dam: Breed, sire: Breed): Breed => (dam === sire ? dam : 'crossbred');

/** Pounds at an age in days: fast at first, levelling off in the fifth year. */
export const weightAtAge = (breed: Breed, days: number, build: number) => {
  const { birth, grown } = BREEDS[breed];
  return Math.round(build * (grown - (grown - birth) * Math.exp(-0.0018 * days)));
};

/** Numbers each year's animals from 1 and gives them everything that an ear carries. */
export const earTagGenerator = (random: SeededRandom) => {
  const numbers = new Map<number, number>();
  let eid = 840_003_127_400_000;
  let named = 0;
  return (year: number, isFemale: boolean): Partial<Animal> => {
    const number = (numbers.get(year) ?? 0) + 1;
    numbers.set(year, number);
    eid += random.whole(1, 9);
    named += isFemale ? 1 : 0;
    return {
      visualId: `${yearLetter(year)}${String(number).padStart(3, '0')}`,
      eid: String(eid),
      name: isFemale ? (COW_NAMES[named - 1] ?? '') : '',
      // Each year has its colour, so that ages can be told from afar.
      colorId: 2 + (year % 7),
    };
  };
};

export const ANIMAL_TYPE = { bull: 1, cow: 2, calf: 3, replacementHeifer: 4 } as const;
export const ANIMAL_GENDER = { bullCalf: 1, heifer: 2 } as const;
export const BREEDING_STATUS = { open: 1, exposed: 2, pregnant: 3 } as const;
export const OWNERSHIP_RAISED = 2;
export const OWNERSHIP_PURCHASED = 1;
