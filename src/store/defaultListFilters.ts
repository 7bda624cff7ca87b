/**
 * Id of a record by which a list is filtered: its server id, or its local id if the server did not
 * know the record when the user chose it.
 */
export type ServerOrLocalId = number | string;
type Ids = number[];
/** First and last day of a period by which a list is filtered, formatted for display. */
type Days = string[];

/** Filters of the list of animals. They have the same names as the fields of the animal form. */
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
  /**
   * Database table of the activity for which the user has opened the list of animals, such as
   * "weaningActivity".
   */
  ACTIVITY_TABLE_NAME: null as string | null,
  EAR_TAG_COLOR_ID: null as number | null,
  SELECTED_ANIMALS: null as Ids | null,
  FINANCE_AGENT_ID: null as ServerOrLocalId[] | null,
};

export type AnimalFilters = typeof animalFilters;

export const financeFilters = {
  PAYMENT_DATE_TO: null as string | null,
  FINANCE_TYPE: null as number | null,
  /**
   * Server id of an income or expense category, or its local id if the server does not know the
   * category yet.
   */
  INCOME_EXPENSE_DETAIL: null as number | string | null,
  PAYMENT_DATE_FROM: null as string | null,
  RECORD_FROM: null as string | null,
  RECORD_TO: null as string | null,
};

export type FinanceFilters = typeof financeFilters;

/**
 * Returns the given filters. If the value of a filter is missing, 0 or an empty text, it becomes
 * null. Empty lists stay as they are. If no filters are given, returns `defaults`.
 */
export const setEmptyFiltersToNull = <Filters extends object>(
  defaults: Filters,
  given: Partial<Filters> | null | undefined,
): Filters =>
  given
    ? (Object.fromEntries(
        Object.keys(defaults).map((name) => [name, given[name as keyof Filters] || null]),
      ) as Filters)
    : defaults;
