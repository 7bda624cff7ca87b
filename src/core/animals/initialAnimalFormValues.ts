import { animalTypeIds, ownerShipIds, statusIds } from '@/constants/animals';
import type { Row } from '@/database/createTableManager';
import type { breedingMovement } from '@/database/tables/activityTables';
import type { Animal } from '@/store/recordTypes';
import { type DateValue, parseDateValue } from '@/utils/parseDates';
import { parseJsonOr } from '@/utils/texts';
import type { AnimalFormValues } from './convertAnimalFormToRequest';

/**
 * Converts a weight or price to the text of its form field. 0 means that no value is known, so the
 * field is empty.
 */
const toFieldText = (value: number | null) => (value ? String(value) : null);
const toDate = (value: DateValue) => (value ? parseDateValue(value) : null);

/** Returns the initial values of the animal form, for a stored animal or for a new one. */
export const initialAnimalFormValues = (
  animal: Partial<Animal> = {},
): Required<Omit<AnimalFormValues, 'PICTURES'>> => ({
  VISUAL_ID: animal.visualId || '',
  EID: animal.eid || '',
  CATTLE_NAME: animal.name || '',
  EAR_TAG_COLOR_ID: animal.colorId || null,
  STATUS: animal.animalStatusId || statusIds.Active,
  TYPE: animal.animalTypeId || null,
  SEX: animal.animalGenderId || null,
  BREEDING_STATUS: animal.breedStatusId || null,
  EXPECTED_CALVING_DATE: toDate(animal.expectedCalvingDate),
  BREED: animal.breedId || null,
  PASTURE: animal.pastureId || null,
  CATTLE_GROUPS: animal.multiGroupIds ?? [],
  CASTRATION_DATE: toDate(animal.castrationDate),
  CASTRATION_TYPE: animal.castrationTypeId || null,
  DEATH_DATE: toDate(animal.deathCauseDate),
  DEATH_CAUSE: animal.deathCauseIds ?? [],
  BIRTH_DATE: toDate(animal.birthDate),
  BIRTH_WEIGHT: toFieldText(animal.birthWeight ?? 0),
  CONCEPTION_TYPE: animal.animalConceptionTypeId || null,
  SIRE_ID: animal.sireId || null,
  DAM_ID: animal.damId || null,
  WAENING_DATE: toDate(animal.weaningDate),
  WAENING_WEIGHT: toFieldText(animal.weaningWeight ?? 0),
  YEARLING_DATE: toDate(animal.yearlingDate),
  YEARLING_WEIGHT: toFieldText(animal.yearlingWeight ?? 0),
  OWNERSHIP: animal.animalOwnershipTypeId || null,
  OWNERS_NAME: animal.ownersName || null,
  PURCHASE_DATE: toDate(animal.purchaseDate),
  PURCHASE_PRICE: toFieldText(animal.purchasePrice ?? 0),
  PURCHASE_WEIGHT: toFieldText(animal.purchaseWeight ?? 0),
  FINANCE_AGENT_ID: animal.financeVendorId || null,
  NOTES: animal.notes || '',
});

type BreedingValues = Pick<Row<typeof breedingMovement>, 'bull' | 'breedingMethodId'>;

/**
 * Returns a calf's sire and conception type from the breeding of its dam. Leaves out values that
 * the breeding does not contain.
 */
export function getCalfValuesFromBreeding(breeding: BreedingValues | undefined): AnimalFormValues {
  const [sire] = parseJsonOr<number[]>(breeding?.bull, []);
  const method = breeding?.breedingMethodId;
  return { ...(sire && { SIRE_ID: sire }), ...(method && { CONCEPTION_TYPE: method }) };
}

/** Returns the initial values of the animal form for a newborn calf. */
export const getNewCalfFormValues = (
  dam: Pick<Animal, 'sv_id' | 'breedId' | 'pastureId'>,
  birth: { on: Date; owner: string },
): AnimalFormValues => ({
  ...initialAnimalFormValues({
    animalTypeId: animalTypeIds.Calf,
    breedId: dam.breedId,
    pastureId: dam.pastureId,
    damId: dam.sv_id,
    animalOwnershipTypeId: ownerShipIds.Raised,
    ownersName: birth.owner,
  }),
  BIRTH_DATE: birth.on,
});
