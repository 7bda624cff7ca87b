import { animalTypeIds, ownerShipIds, statusIds } from '@/constants/serverIds';
import type { Row } from '@/database/tableManager';
import type { breedingMovement } from '@/database/tables/activities';
import type { Animal } from '@/store/rows';
import { type DateValue, parseDateValue } from '@/utils/dates';
import { parseJsonOr } from '@/utils/parseJsonOr';
import type { AnimalForm } from './animalForm';

/** A weight or price as it is typed; 0 is none. */
const amount = (value: number | null) => (value ? String(value) : null);
const day = (value: DateValue) => (value ? parseDateValue(value) : null);

/** What the animal form opens with: the stored animal, or what is true of most new ones. */
export const initialAnimalFormValues = (animal: Partial<Animal> = {}): AnimalForm => ({
  VISUAL_ID: animal.visualId || '',
  EID: animal.eid || '',
  CATTLE_NAME: animal.name || '',
  EAR_TAG_COLOR_ID: animal.colorId || null,
  STATUS: animal.animalStatusId || statusIds.Active,
  TYPE: animal.animalTypeId || null,
  SEX: animal.animalGenderId || null,
  BREEDING_STATUS: animal.breedStatusId || null,
  EXPECTED_CALVING_DATE: day(animal.expectedCalvingDate),
  BREED: animal.breedId || null,
  PASTURE: animal.pastureId || null,
  CATTLE_GROUPS: animal.multiGroupIds ?? [],
  CASTRATION_DATE: day(animal.castrationDate),
  CASTRATION_TYPE: animal.castrationTypeId || null,
  DEATH_DATE: day(animal.deathCauseDate),
  DEATH_CAUSE: animal.deathCauseIds ?? [],
  BIRTH_DATE: day(animal.birthDate),
  BIRTH_WEIGHT: amount(animal.birthWeight ?? 0),
  CONCEPTION_TYPE: animal.animalConceptionTypeId || null,
  SIRE_ID: animal.sireId || null,
  DAM_ID: animal.damId || null,
  WAENING_DATE: day(animal.weaningDate),
  WAENING_WEIGHT: amount(animal.weaningWeight ?? 0),
  YEARLING_DATE: day(animal.yearlingDate),
  YEARLING_WEIGHT: amount(animal.yearlingWeight ?? 0),
  OWNERSHIP: animal.animalOwnershipTypeId || null,
  OWNERS_NAME: animal.ownersName || null,
  PURCHASE_DATE: day(animal.purchaseDate),
  PURCHASE_PRICE: amount(animal.purchasePrice ?? 0),
  PURCHASE_WEIGHT: amount(animal.purchaseWeight ?? 0),
  FINANCE_AGENT_ID: animal.financeVendorId || null,
  NOTES: animal.notes || '',
});

type Bred = Pick<Row<typeof breedingMovement>, 'bull' | 'breedingMethodId'>;

/** What a calf has from the breeding that it comes of; what that doesn't say stays as it was. */
export function calfValuesFromBreeding(breeding: Bred | undefined): AnimalForm {
  const [sire] = parseJsonOr<number[]>(breeding?.bull, []);
  const method = breeding?.breedingMethodId;
  return { ...(sire && { SIRE_ID: sire }), ...(method && { CONCEPTION_TYPE: method }) };
}

/** What the form of a calf opens with. */
export const newCalfFormValues = (
  dam: Pick<Animal, 'sv_id' | 'breedId' | 'pastureId'>,
  born: { on: Date; owner: string },
): AnimalForm => ({
  ...initialAnimalFormValues({
    animalTypeId: animalTypeIds.Calf,
    breedId: dam.breedId,
    pastureId: dam.pastureId,
    damId: dam.sv_id,
    animalOwnershipTypeId: ownerShipIds.Raised,
    ownersName: born.owner,
  }),
  BIRTH_DATE: born.on,
});
