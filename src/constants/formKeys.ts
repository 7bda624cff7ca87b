/*
 * Turns lists of field names into one object per form, so that a field is named through its form
 * and the compiler knows the names. The calls run once, when the module loads; the pure mark
 * before each call lets a bundler drop it if the form is unused. Many names, such as `NOTES`,
 * occur in several forms, so a name identifies a field only together with its form. The two types
 * at the end are derived from these objects and follow each change to them.
 */
import { keysOf } from '@/utils/keysOf';

/**
 * The fields of every fixed form. The same names key the filters that the store keeps and stand in
 * records at the back end, so their odd spellings stay.
 */

export const LOGIN_FORM = /* @__PURE__ */ keysOf('EMAIL', 'PASSWORD');

export const FORGOT_PASSWORD_FORM = /* @__PURE__ */ keysOf('EMAIL');

export const RESET_PASSWORD_FORM = /* @__PURE__ */ keysOf('PASSWORD', 'CONFIRM_PASSWORD');

export const SIGNUP_FORM = /* @__PURE__ */ keysOf(
  'FULL_NAME',
  'EMAIL',
  'PASSWORD',
  'CONFIRM_PASSWORD',
  'RANCH_NAME',
  'CHANNEL_ID',
  'CHANNEL_NOTE',
);

/**
 * `COST_PRICE`, `DATE_OF_PAYMENT` and `FREQUENCY` are also listed in `extraFields` of the pasture
 * ownership types, so a rename must cover both places. The maintenance has its own cost and
 * payment date, separate from those of the pasture.
 */
export const ADD_PASTURE = /* @__PURE__ */ keysOf(
  'NAME',
  'ACRES',
  'DESCRIPTION',
  'ANIMAL_COUNT',
  'TYPES',
  'COST_PRICE',
  'DATE_OF_PAYMENT',
  'FREQUENCY',
  'MAINTENANCE_TYPE',
  'MAINTENANCE_START_DATE',
  'MAINTENANCE_END_DATE',
  'MAINTENANCE_COST',
  'MAINTENANCE_PAYMENT_DATE',
  'MAINTENANCE_MOVEMENT_BY',
  'MAINTENANCE_NOTES',
  'CENTRAL_LATITUDE',
  'CENTRAL_LONGITUDE',
  'POLYGON',
  'FINANCE_AGENT_ID',
);

export const ADD_WORKER = /* @__PURE__ */ keysOf('NAME', 'EMAIL', 'ROLE', 'PASSWORD');

/**
 * Unlike `ADD_WORKER`, this form has no name or email, but it asks for the password twice.
 */
export const UPDATE_WORKER = /* @__PURE__ */ keysOf('PASSWORD', 'CONFIRM_PASSWORD', 'ROLE');

/**
 * The weaning date and weight are spelled `WAENING_`, but the status is spelled `WEANING_`, so a
 * search for one spelling misses the other.
 */
export const ADD_ANIMAL_FORM = /* @__PURE__ */ keysOf(
  'RANCH_NAME',
  'VISUAL_ID',
  'EID',
  'TYPE',
  'SEX',
  'STATUS',
  'EAR_TAG_COLOR_ID',
  'BREED',
  'PASTURE',
  'WAENING_DATE',
  'WAENING_WEIGHT',
  'YEARLING_DATE',
  'YEARLING_WEIGHT',
  'BIRTH_DATE',
  'BIRTH_WEIGHT',
  'OWNERSHIP',
  'CONCEPTION_TYPE',
  'SIRE_ID',
  'DAM_ID',
  'CATTLE_GROUPS',
  'CASTRATION_DATE',
  'CASTRATION_TYPE',
  'BREEDING_STATUS',
  'WEANING_STATUS',
  'DEATH_DATE',
  'DEATH_CAUSE',
  'OWNERS_NAME',
  'PURCHASE_DATE',
  'PURCHASE_PRICE',
  'CREATED_AT',
  'DELETED_ANIMAL',
  'ACTIVITY_TABLE_NAME',
  'SERIAL_NUMBER',
  'SELECTED_ANIMALS',
  'EXPECTED_CALVING_DATE',
  'NOTES',
  'PICTURES',
  'CATTLE_NAME',
  'PURCHASE_WEIGHT',
  'FINANCE_AGENT_ID',
);

export const NEW_TREATMENT_FORM = /* @__PURE__ */ keysOf(
  'TREATMEANT_NAME',
  'TREATMEANT_DATE',
  'MEDICATION',
  'DIAGNOSIS',
  'DOSAGE',
  'ROUTE',
  'LOCATION',
  'COST',
  'PURCHASE_DATE',
  'ADMINISTERED_BY',
  'NOTES',
  'FINANCE_AGENT_ID',
);

export const NEW_PASTURE_FORM = /* @__PURE__ */ keysOf(
  'MOVEMENT_TO',
  'MOVEMENT_DATE',
  'MOVEMENT_BY',
  'PURPOSE',
  'NOTES',
);

/**
 * `MULTPLE` is spelled the same way in the weaning, yearling and weight forms; a change in one
 * place would make them differ.
 */
export const NEW_SALE_FORM = /* @__PURE__ */ keysOf(
  'SALE_DATE',
  'SALE_PRICE',
  'INVOICE_NUMBER',
  'SOLD_TO',
  'MARKETING_METHOD',
  'NOTES',
  'MULTPLE',
  'INDIVIDUAL_PRICE',
  'FINANCE_AGENT_ID',
);

/**
 * `EDIT_PROFILE_FIELDS` repeats these four names by hand, so a field added here does not appear
 * there by itself.
 */
export const EDIT_PROFILE = /* @__PURE__ */ keysOf(
  'FULL_NAME',
  'RANCH_NAME',
  'PASSWORD',
  'LANGUAGE',
);

export const NEW_GROUP_FORM = /* @__PURE__ */ keysOf('GROUP', 'NOTES', 'ANIMAL_COUNT');

export const NEW_BREEDING_FORM = /* @__PURE__ */ keysOf(
  'BREEDING_DATE',
  'METHOD',
  'END_DATE',
  'TECHNICIAN_NAME',
  'BULL',
  'DONOR_COW',
  'SIRE',
  'USER',
  'COST',
  'PURCHASE_DATE',
  'NOTES',
  'CONTAINER',
  'FINANCE_AGENT_ID',
);

export const NEW_CALVING_FORM = /* @__PURE__ */ keysOf(
  'CALVING_DATE',
  'COW_ID',
  'BREEDING_ID',
  'CALF_ANIMALS',
  'NOTES',
  'BIRTHING_EASE',
  'UDDER_SCORE',
);

export const PREGNANCY_CHECK_FORM = /* @__PURE__ */ keysOf(
  'CHECK_DATE',
  'RESULT',
  'CHECK_METHOD',
  'NOTES',
  'PRAGNENCY_DURATION',
  'SEX_IDENTIFIED',
  'TEST_NAME',
  'PROGESTERONE_LEVEL',
);

export const CASTRATION_FORM = /* @__PURE__ */ keysOf(
  'CASTRATION_DATE',
  'CASTRATION_TYPE',
  'CASTRATED_BY',
  'NOTES',
);

export const WEANING_FORM = /* @__PURE__ */ keysOf(
  'DATE',
  'WEIGHT',
  'NOTES',
  'AVERAGE_WEIGHT',
  'MULTPLE',
  'UDDER_SCORE',
);

export const YEARLING_FORM = /* @__PURE__ */ keysOf(
  'DATE',
  'WEIGHT',
  'NOTES',
  'AVERAGE_WEIGHT',
  'MULTPLE',
);

/**
 * Has the same names as `YEARLING_FORM` but stays a separate object, so either form can gain a
 * field without changing the other.
 */
export const WEIGHT_FORM = /* @__PURE__ */ keysOf(
  'DATE',
  'WEIGHT',
  'NOTES',
  'AVERAGE_WEIGHT',
  'MULTPLE',
);

export const ADD_NEW = /* @__PURE__ */ keysOf('NEWVALUE');

export const OBSERVATION_FORM = /* @__PURE__ */ keysOf('OBSERVATION_DATE', 'NOTES');

/**
 * The cause is `CAUSE_OF_DEATH` here but `DEATH_CAUSE` in `ADD_ANIMAL_FORM`, while `DEATH_DATE` is
 * the same in both. Values copied between the two forms need the cause mapped.
 */
export const DEAD_ANIMAL_FORM = /* @__PURE__ */ keysOf('DEATH_DATE', 'CAUSE_OF_DEATH', 'NOTES');

export const NEW_PROMOTE_FORM = /* @__PURE__ */ keysOf('PROMOTION_DATE', 'NOTES');

export const CONTACT_US_FORM = /* @__PURE__ */ keysOf('REASON', 'NOTES', 'IMAGES');

export const NEW_FINANCE_RECORD_FORM = /* @__PURE__ */ keysOf(
  'FINANCE_TYPE',
  'INCOME_EXPENSE_DETAIL',
  'INCOME_EXPENSE_LOCAL_DETAIL',
  'RECORD_DATE',
  'DATE_OF_PAYMENT',
  'COST_PRICE',
  'NOTES',
  'RECORD_FROM',
  'RECORD_TO',
  'PAYMENT_DATE_FROM',
  'PAYMENT_DATE_TO',
  'FINANCE_CUSTOMER',
  'FINANCE_VENDOR',
);

/** The entries from `Cattle` on are also the `entityName` of what a task is linked to. */
export const ADD_EVENT_FORM = /* @__PURE__ */ keysOf(
  'EventName',
  'EventDetail',
  'DateTime',
  'Duration',
  'Reminder',
  'TaskType',
  'Cattle',
  'CattleGroup',
  'Pasture',
  'ActivityType',
  'ActivityMedication',
  'ActivityDiagnosis',
  'ActivityCastrationType',
  'ApplicationUser',
);

/**
 * Keys are case-sensitive: this `Name` is a different key from the `NAME` of a pasture or worker.
 */
export const ADD_COMMON_ENUM_FORM = /* @__PURE__ */ keysOf('Name');

/** The fields that the edit-profile screen watches together, in the order it reads them. */
export const EDIT_PROFILE_FIELDS = ['FULL_NAME', 'RANCH_NAME', 'PASSWORD', 'LANGUAGE'] as const;

/**
 * Union of the names in `ADD_ANIMAL_FORM`; removing a name there makes its typed uses fail to
 * compile.
 */
export type AnimalField = keyof typeof ADD_ANIMAL_FORM;
export type FinanceField = keyof typeof NEW_FINANCE_RECORD_FORM;
