import type { AnimalBody } from '@/services/apiTypes';
import { getDate } from '@/utils/dateArithmetic';
import type { DateValue } from '@/utils/parseDates';
import { stringIsEmpty } from '@/utils/texts';

/** The id of the selected option. The id is empty if the user has cleared the field. */
type Choice = number | '' | null;
/** The server id of a selected list value, or its local id if it was added on this device. */
type Value = number | string | null;
/**
 * A weight or price: text if the user has entered it, or a number if it comes from the database.
 */
type Amount = string | number | null;

/**
 * The values of the form for adding or editing an animal. Fields that were not shown may be
 * missing.
 */
export interface AnimalFormValues {
  VISUAL_ID?: string;
  EID?: string;
  CATTLE_NAME?: string;
  EAR_TAG_COLOR_ID?: Choice;
  TYPE?: Choice;
  SEX?: Choice;
  STATUS?: Choice;
  BREEDING_STATUS?: Choice;
  EXPECTED_CALVING_DATE?: DateValue;
  BREED?: Value;
  PASTURE?: Value;
  CATTLE_GROUPS?: number[] | null;
  CASTRATION_DATE?: DateValue;
  CASTRATION_TYPE?: Choice;
  DEATH_DATE?: DateValue;
  DEATH_CAUSE?: NonNullable<Value>[] | null;
  BIRTH_DATE?: DateValue;
  BIRTH_WEIGHT?: Amount;
  CONCEPTION_TYPE?: Choice;
  SIRE_ID?: Choice;
  DAM_ID?: Choice;
  WAENING_DATE?: DateValue;
  WAENING_WEIGHT?: Amount;
  YEARLING_DATE?: DateValue;
  YEARLING_WEIGHT?: Amount;
  OWNERSHIP?: Choice;
  OWNERS_NAME?: string | null;
  PURCHASE_DATE?: DateValue;
  PURCHASE_PRICE?: Amount;
  PURCHASE_WEIGHT?: Amount;
  FINANCE_AGENT_ID?: Value;
  NOTES?: string;
  /** The ids of the animal's uploaded pictures. */
  PICTURES?: number[];
}

/** Converts a date to noon of its day, so that devices in other time zones show the same day. */
const toNoonText = (date: DateValue) => (stringIsEmpty(date) ? '' : getDate(date).toISOString());

const toAmountText = (amount: Amount | undefined) => (amount ? String(amount) : null);

/**
 * Converts the animal form to the request for adding or changing an animal. Some values of the form
 * are repeated in several request fields, because the server expects this.
 */
export function AnimalModel(form: AnimalFormValues): AnimalBody {
  const groups = form.CATTLE_GROUPS;
  const deathCauses = form.DEATH_CAUSE || [];
  const deathDate = toNoonText(form.DEATH_DATE);
  return {
    visualId: form.VISUAL_ID,
    eid: form.EID,
    animalGenderId: form.SEX || null,
    colorId: form.EAR_TAG_COLOR_ID || null,
    animalStatusId: form.STATUS,
    pastureId: form.PASTURE,
    breedId: form.BREED,
    birthDate: toNoonText(form.BIRTH_DATE),
    animalConceptionTypeId: form.CONCEPTION_TYPE || null,
    sireId: form.SIRE_ID || null,
    damId: form.DAM_ID || null,
    birthWeight: toAmountText(form.BIRTH_WEIGHT),
    animalTypeId: form.TYPE,
    weaningDate: toNoonText(form.WAENING_DATE),
    weaningWeight: toAmountText(form.WAENING_WEIGHT),
    yearlingDate: toNoonText(form.YEARLING_DATE),
    castrationDate: toNoonText(form.CASTRATION_DATE),
    yearlingWeight: toAmountText(form.YEARLING_WEIGHT),
    animalOwnershipTypeId: form.OWNERSHIP || null,
    cattleGroupIds: groups ?? [],
    cattleGroupId: groups ?? null,
    deathDate,
    DeathCauseId: deathCauses,
    deathCauseId: deathCauses,
    deathCauseIds: deathCauses,
    deathCauseDate: deathDate,
    castrationTypeId: form.CASTRATION_TYPE || 0,
    purchaseDate: toNoonText(form.PURCHASE_DATE),
    purchasePrice: toAmountText(form.PURCHASE_PRICE),
    ownersName: form.OWNERS_NAME || '',
    breedStatusId: form.BREEDING_STATUS || 0,
    // A placeholder: when the app adds an animal, it sends an idempotency key instead.
    frontendBatchId: '123123',
    color: null,
    colorCode: null,
    multiGroupIds: JSON.stringify(groups ?? []),
    expectedCalvingDate: toNoonText(form.EXPECTED_CALVING_DATE),
    name: form.CATTLE_NAME || '',
    notes: form.NOTES || '',
    uploadedFileIds: form.PICTURES || [],
    purchaseWeight: toAmountText(form.PURCHASE_WEIGHT),
    financeAgentId: form.FINANCE_AGENT_ID || null,
  };
}
