import type { AnimalBody } from '@/services/apiTypes';
import { type DateValue, getDate } from '@/utils/dates';
import { stringIsEmpty } from '@/utils/texts';

/** An option that may have been given up again. */
type Choice = number | '' | null;
/** A list value that was added on this phone is chosen by its local id. */
type Value = number | string | null;
/** As a form holds it, or as the record does. */
type Amount = string | number | null;

/** What the animal form holds; fields that were not shown may be missing. */
export interface AnimalForm {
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
  /** The ids of uploaded pictures. */
  PICTURES?: number[];
}

/** At noon: other phones read it in their own zone, and shall find the same day. */
const day = (date: DateValue) => (stringIsEmpty(date) ? '' : getDate(date).toISOString());

const figure = (amount: Amount | undefined) => (amount ? String(amount) : null);

/** The request that adds or changes an animal. Some values travel under several names. */
export function AnimalModel(form: AnimalForm): AnimalBody {
  const groups = form.CATTLE_GROUPS;
  const deathCauses = form.DEATH_CAUSE || [];
  const deathDate = day(form.DEATH_DATE);
  return {
    visualId: form.VISUAL_ID,
    eid: form.EID,
    animalGenderId: form.SEX || null,
    colorId: form.EAR_TAG_COLOR_ID || null,
    animalStatusId: form.STATUS,
    pastureId: form.PASTURE,
    breedId: form.BREED,
    birthDate: day(form.BIRTH_DATE),
    animalConceptionTypeId: form.CONCEPTION_TYPE || null,
    sireId: form.SIRE_ID || null,
    damId: form.DAM_ID || null,
    birthWeight: figure(form.BIRTH_WEIGHT),
    animalTypeId: form.TYPE,
    weaningDate: day(form.WAENING_DATE),
    weaningWeight: figure(form.WAENING_WEIGHT),
    yearlingDate: day(form.YEARLING_DATE),
    castrationDate: day(form.CASTRATION_DATE),
    yearlingWeight: figure(form.YEARLING_WEIGHT),
    animalOwnershipTypeId: form.OWNERSHIP || null,
    cattleGroupIds: groups ?? [],
    cattleGroupId: groups ?? null,
    deathDate,
    DeathCauseId: deathCauses,
    deathCauseId: deathCauses,
    deathCauseIds: deathCauses,
    deathCauseDate: deathDate,
    castrationTypeId: form.CASTRATION_TYPE || 0,
    purchaseDate: day(form.PURCHASE_DATE),
    purchasePrice: figure(form.PURCHASE_PRICE),
    ownersName: form.OWNERS_NAME || '',
    breedStatusId: form.BREEDING_STATUS || 0,
    // Only what a phone has stored first is called by a name of its own.
    frontendBatchId: '123123',
    color: null,
    colorCode: null,
    multiGroupIds: JSON.stringify(groups ?? []),
    expectedCalvingDate: day(form.EXPECTED_CALVING_DATE),
    name: form.CATTLE_NAME || '',
    notes: form.NOTES || '',
    uploadedFileIds: form.PICTURES || [],
    purchaseWeight: figure(form.PURCHASE_WEIGHT),
    financeAgentId: form.FINANCE_AGENT_ID || null,
  };
}
