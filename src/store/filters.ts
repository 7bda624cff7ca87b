/** The back end's number, or the local id of a list value that had none when it was chosen. */
export type ServerOrLocalId = number | string;
type Ids = number[];
/** The first and the last day, as they are shown. */
type Days = string[];

/** What the herd list can be narrowed by, under the names of the animal form's fields. */
export const animalFilters = {
  RANCH_NAME: '' as string | null,
  VISUAL_ID: '' as string | null,
  EID: '' as string | null,
  TYPE: null as Ids | null,
  SEX: [] as Ids | null,
  STATUS: [] as Ids | number | null,
  BREED: [] as ServerOrLocalId[] | null,
  PASTURE: [] as Ids | null,
  CASTRATION_DATE: null as Days | null,
  CATTLE_GROUPS: [] as Ids | null,
  WAENING_DATE: null as Days | null,
  BIRTH_DATE: null as Days | null,
  BIRTH_WEIGHT: null as number | null,
  CONCEPTION_TYPE: [] as Ids | null,
  WAENING_WEIGHT: null as number | null,
  YEARLING_DATE: null as Days | null,
  YEARLING_WEIGHT: null as number | null,
  OWNERSHIP: null as number | null,
  OWNERS_NAME: null as string | null,
  BREEDING_STATUS: null as Ids | null,
  WEANING_STATUS: null as number | null,
  SIRE_ID: null as number | null,
  DAM_ID: null as number | null,
  DEATH_CAUSE: [] as ServerOrLocalId[] | null,
  DEATH_DATE: null as Days | null,
  CREATED_AT: null as Days | null,
  DELETED_ANIMAL: 1 as number | null,
  /** The stored name of the activity that the list is opened for. */
  ACTIVITY_TABLE_NAME: null as string | null,
  EAR_TAG_COLOR_ID: null as number | null,
  SELECTED_ANIMALS: null as Ids | null,
  FINANCE_AGENT_ID: null as ServerOrLocalId[] | null,
};

export type AnimalFilters = typeof animalFilters;

export const financeFilters = {
  PAYMENT_DATE_TO: null as string | null,
  FINANCE_TYPE: null as number | null,
  /** The category's number, or its local id while the back end does not know it. */
  INCOME_EXPENSE_DETAIL: null as number | string | null,
  PAYMENT_DATE_FROM: null as string | null,
  RECORD_FROM: null as string | null,
  RECORD_TO: null as string | null,
};

export type FinanceFilters = typeof financeFilters;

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
