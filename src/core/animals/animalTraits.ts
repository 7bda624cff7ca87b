import { animalTypeIds, genderIds, statusIds } from '@/constants/animals';
import type { Animal } from '@/store/recordTypes';
import { parseJsonOr } from '@/utils/texts';

type TypeAndSex = Pick<Animal, 'animalTypeId' | 'animalGenderId'>;
type AnimalIds = Pick<Animal, 'id' | 'sv_id'>;

export const isCalf = ({ animalTypeId }: TypeAndSex) => animalTypeId === animalTypeIds.Calf;

/**
 * Returns whether an animal is female. Only the sex of calves is checked, because the other animal
 * types already imply the sex.
 */
export const isFemale = (animal: TypeAndSex) =>
  animal.animalTypeId === animalTypeIds.Cow ||
  animal.animalTypeId === animalTypeIds.replacementHeifer ||
  (isCalf(animal) && animal.animalGenderId === genderIds.Heifer);

/**
 * Returns whether an animal is castrated. A castrated bull keeps the type bull, and only its sex
 * becomes steer.
 */
export const isSteer = ({ animalTypeId, animalGenderId }: TypeAndSex) =>
  animalTypeId === animalTypeIds.Steer || animalGenderId === genderIds.Steer;

export const isBull = (animal: TypeAndSex) =>
  animal.animalTypeId === animalTypeIds.Bull && !isSteer(animal);

/** Returns the animal type that users see. A castrated bull is shown as a steer. */
export const getDisplayedAnimalTypeId = (animal: TypeAndSex) =>
  isSteer(animal) && !isCalf(animal) ? animalTypeIds.Steer : animal.animalTypeId;

/**
 * Returns the name of an animal's type, or of its sex for calves and steers, such as "Cow" or "Bull
 * Calf".
 */
export const getDisplayedAnimalType = (
  animal: TypeAndSex & Pick<Animal, 'animalType' | 'animalGender'>,
) =>
  (isCalf(animal) || animal.animalGenderId === genderIds.Steer
    ? animal.animalGender
    : animal.animalType) ?? '';

/**
 * Returns whether the user can select an animal for an activity. Only deleted and sold animals
 * can't be selected.
 */
export const isAnimalSelectable = ({ isDeleted, animalStatusId }: Animal) =>
  !isDeleted && animalStatusId !== statusIds.Sold;

/** Returns whether an animal was deleted, was sold or has died. */
export const hasLeftHerd = ({ isDeleted, animalStatusId }: Animal) =>
  isDeleted || animalStatusId === statusIds.Dead || animalStatusId === statusIds.Sold;

/** Returns the server id of an animal, or its local id if it has no server id yet. */
export const getServerOrLocalId = ({ id, sv_id }: AnimalIds): string | number => sv_id || id;

/**
 * Returns whether two database rows belong to the same animal, even if one of them was read before
 * the animal got its server id.
 */
export const isSameAnimal = (one: AnimalIds, other: AnimalIds) =>
  one.id === other.id || getServerOrLocalId(one) === getServerOrLocalId(other);

/** Returns the first of the groups to which an animal belongs. */
export const getFirstGroup = ({ cattleGroupId, cattleGroups }: Animal) => {
  const groups = parseJsonOr<{ name?: string }[]>(cattleGroups, []);
  return { id: cattleGroupId ?? 0, name: groups[0]?.name ?? '' };
};
