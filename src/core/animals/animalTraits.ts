import { animalTypeIds, genderIds, statusIds } from '@/constants/serverIds';
import type { Animal } from '@/store/rows';
import { parseJsonOr } from '@/utils/parseJsonOr';

// What is true of an animal, by its row.

type Kind = Pick<Animal, 'animalTypeId' | 'animalGenderId'>;
type Known = Pick<Animal, 'id' | 'sv_id'>;

export const isCalf = ({ animalTypeId }: Kind) => animalTypeId === animalTypeIds.Calf;

/** Only of young animals is the sex written beside the type. */
export const isFemale = (animal: Kind) =>
  animal.animalTypeId === animalTypeIds.Cow ||
  animal.animalTypeId === animalTypeIds.replacementHeifer ||
  (isCalf(animal) && animal.animalGenderId === genderIds.Heifer);

/** Castrated animals keep their type: a bull stays one by that, and only his sex says "Steer". */
export const isSteer = ({ animalTypeId, animalGenderId }: Kind) =>
  animalTypeId === animalTypeIds.Steer || animalGenderId === genderIds.Steer;

export const isBull = (animal: Kind) =>
  animal.animalTypeId === animalTypeIds.Bull && !isSteer(animal);

/** The type that people see in an animal. */
export const displayedTypeId = (animal: Kind) =>
  isSteer(animal) && !isCalf(animal) ? animalTypeIds.Steer : animal.animalTypeId;

/** "Cow", "Heifer", "Bull Calf", "Steer" */
export const displayedType = (animal: Kind & Pick<Animal, 'animalType' | 'animalGender'>) =>
  (isCalf(animal) || animal.animalGenderId === genderIds.Steer
    ? animal.animalGender
    : animal.animalType) ?? '';

/** Work can be recorded for it. */
export const canBeSelected = ({ isDeleted, animalStatusId }: Animal) =>
  !isDeleted && animalStatusId !== statusIds.Sold;

/** Nothing can be done to it any more. */
export const hasLeftHerd = ({ isDeleted, animalStatusId }: Animal) =>
  isDeleted || animalStatusId === statusIds.Dead || animalStatusId === statusIds.Sold;

/** By the back end's number, which nobody has who is still unknown there, else by the phone's own. */
export const getServerOrLocalId = ({ id, sv_id }: Known): string | number => sv_id || id;

/** Also where one of the rows was read before the back end gave the animal its number. */
export const isSameAnimal = (one: Known, other: Known) =>
  one.id === other.id || getServerOrLocalId(one) === getServerOrLocalId(other);

/** The group that counts as an animal's own; it may be in more. */
export const getFirstGroup = ({ cattleGroupId, cattleGroups }: Animal) => {
  const groups = parseJsonOr<{ name?: string }[]>(cattleGroups, []);
  return { id: cattleGroupId ?? 0, name: groups[0]?.name ?? '' };
};
