import type { Animal } from '../store/recordTypes';
import type { SeededRandom } from './seededRandom';

const COW_NAMES =
  'Bella Daisy Rosie Buttercup Clover Maggie Molly Ruby Hazel Willow Penny Dolly Ginger Honey Luna Pearl Sadie Stella Olive Ivy Juniper Maple Nellie Opal Peach Poppy Sugar Tilly Violet Winnie Annie Blossom Candy Cinnamon Cocoa Coral Dottie Ella Fern Flora Gracie Gwen Hattie Iris Jasmine Joy Katie Lacey Lily Lottie Mabel Millie Mocha Myrtle Nora Patsy Petunia Pixie Primrose Queenie Rosemary Sage Sally Sophie Tansy Trixie Abby Amber Apple Babette Bonnie Bramble Breezy Cassie Cherry Chloe Claudia Cleo Dahlia Dixie Dora Edith Elsie Emmy Esther Fanny Faye Gertie Goldie Greta Heidi Holly Ida Ingrid Josie June Kiki Klara Lena Lola Lucy Lulu Mandy Marigold Minnie Misty'.split(
    ' ',
  );

/**
 * An ear tag begins with one of these letters, which stands for the animal's year of birth. Letters
 * that look like digits are omitted.
 */
const YEAR_LETTERS = 'ABCDEFGHJKLMNPRSTUWXYZ';
const YEAR_OF_LETTER_A = 2013;

const yearLetter = (year: number) =>
  YEAR_LETTERS[(((year - YEAR_OF_LETTER_A) % 22) + 22) % 22] ?? 'A';

/** Cattle breeds with their ids and the average weights of their animals in pounds. */
export const BREEDS = {
  holstein: { id: 1, birthWeight: 87, adultWeight: 1480 },
  jersey: { id: 2, birthWeight: 58, adultWeight: 980 },
  brownSwiss: { id: 3, birthWeight: 95, adultWeight: 1420 },
  crossbred: { id: 7, birthWeight: 82, adultWeight: 1390 },
} as const;

export type Breed = keyof typeof BREEDS;

export const chooseRandomBreed = (random: SeededRandom): Breed =>
  random.happens(0.72) ? 'holstein' : random.happens(0.6) ? 'jersey' : 'brownSwiss';

export const getBreedOfCalf = (dam: Breed, sire: Breed): Breed =>
  dam === sire ? dam : 'crossbred';

/**
 * Returns the weight of an animal in pounds at an age. Animals grow more and more slowly until
 * about their fifth year.
 */
export const calculateWeightAtAge = (breed: Breed, ageInDays: number, weightFactor: number) => {
  const { birthWeight, adultWeight } = BREEDS[breed];
  const missingWeight = (adultWeight - birthWeight) * Math.exp(-0.0018 * ageInDays);
  return Math.round(weightFactor * (adultWeight - missingWeight));
};

/**
 * Returns a function that creates the next ear tag for a year of birth, with electronic id, name
 * and color. The numbers on the ear tags begin with 1 in each year.
 */
export const createEarTagGenerator = (random: SeededRandom) => {
  const numbers = new Map<number, number>();
  let eid = 840_003_127_400_000;
  let cowNameCount = 0;
  return (year: number, isFemale: boolean): Partial<Animal> => {
    const number = (numbers.get(year) ?? 0) + 1;
    numbers.set(year, number);
    eid += random.whole(1, 9);
    cowNameCount += isFemale ? 1 : 0;
    return {
      visualId: `${yearLetter(year)}${String(number).padStart(3, '0')}`,
      eid: String(eid),
      name: isFemale ? (COW_NAMES[cowNameCount - 1] ?? '') : '',
      // Ear tags have another color for each year of birth, so that people can see an animal's age
      // from a distance.
      colorId: 2 + (year % 7),
    };
  };
};
