/** The back end's number, or the local id of a list value that had none when it was chosen. */
export type Id = number | string;
type Ids = number[];
/** The first and the last day, as they are shown. */
type Days = string[];

/** What the herd list can be narrowed by, under the names of the animal form's fields. */
export interface AnimalFilters {
  RANCH_NAME: string | null;
  VISUAL_ID: string | null;
  EID: string | null;
  TYPE: Ids | null;
  SEX: Ids | null;
  STATUS: Ids | number | null;
  BREED: Id[] | null;
  PASTURE: Ids | null;
  CASTRATION_DATE: Days | null;
  CATTLE_GROUPS: Ids | null;
  WAENING_DATE: Days | null;
  BIRTH_DATE: Days | null;
  BIRTH_WEIGHT: number | null;
  CONCEPTION_TYPE: Ids | null;
  WAENING_WEIGHT: number | null;
  YEARLING_DATE: Days | null;
  YEARLING_WEIGHT: number | null;
  OWNERSHIP: number | null;
  OWNERS_NAME: string | null;
  BREEDING_STATUS: Ids | null;
  WEANING_STATUS: number | null;
  SIRE_ID: number | null;
  DAM_ID: number | null;
  DEATH_CAUSE: Id[] | null;
  DEATH_DATE: Days | null;
  CREATED_AT: Days | null;
  DELETED_ANIMAL: number | null;
  /** The stored name of the activity that the list is opened for. */
  ACTIVITY_TABLE_NAME: string | null;
  EAR_TAG_COLOR_ID: number | null;
  SELECTED_ANIMALS: Ids | null;
  FINANCE_AGENT_ID: Id[] | null;
}

export const animalFilters: AnimalFilters = {
  RANCH_NAME: '',
  VISUAL_ID: '',
  EID: '',
  TYPE: null,
  SEX: [],
  STATUS: [],
  BREED: [],
  PASTURE: [],
  CASTRATION_DATE: null,
  CATTLE_GROUPS: [],
  WAENING_DATE: null,
  BIRTH_DATE: null,
  BIRTH_WEIGHT: null,
  CONCEPTION_TYPE: [],
  WAENING_WEIGHT: null,
  YEARLING_DATE: null,
  YEARLING_WEIGHT: null,
  OWNERSHIP: null,
  OWNERS_NAME: null,
  BREEDING_STATUS: null,
  WEANING_STATUS: null,
  SIRE_ID: null,
  DAM_ID: null,
  DEATH_CAUSE: [],
  DEATH_DATE: null,
  CREATED_AT: null,
  DELETED_ANIMAL: 1,
  ACTIVITY_TABLE_NAME: null,
  EAR_TAG_COLOR_ID: null,
  SELECTED_ANIMALS: null,
  FINANCE_AGENT_ID: null,
};

export interface FinanceFilters {
  PAYMENT_DATE_TO: string | null;
  FINANCE_TYPE: number | null;
  /** The category's number, or its local id while the back end does not know it. */
  INCOME_EXPENSE_DETAIL: number | string | null;
  PAYMENT_DATE_FROM: string | null;
  RECORD_FROM: string | null;
  RECORD_TO: string | null;
}

export const financeFilters: FinanceFilters = {
  PAYMENT_DATE_TO: null,
  FINANCE_TYPE: null,
  INCOME_EXPENSE_DETAIL: null,
  PAYMENT_DATE_FROM: null,
  RECORD_FROM: null,
  RECORD_TO: null,
};

/**
 * The filters that a screen asks for, with null for each that it leaves out or empty; an empty list
 * stays. Nothing at all brings the first filters back.
 */
export const withNullDefaults = <Filters extends object>(
  first: Filters,
  given: Partial<Filters> | null | undefined,
): Filters =>
  given
    ? (Object.fromEntries(
        Object.keys(first).map((name) => [name, given[name as keyof Filters] || null]),
      ) as Filters)
    : first;
