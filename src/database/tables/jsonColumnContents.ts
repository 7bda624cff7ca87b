// Types of the values in JSON columns, as the server sends them.

export interface IdAndName {
  id: number;
  name: string;
}

/**
 * The local ids of records that have no server id yet, by the name of the column that will get the
 * server id.
 */
export type LocalIdsByColumn = Partial<Record<'damId' | 'breedId' | 'deathCauseId', string>>;

export interface UserPermissionClaim {
  claimType: string;
  claimValue: string | string[];
}

export interface User {
  id: number;
  userUUID?: string;
  fullName: string;
  email: string;
  /** The user's role: 1 owner, 2 worker. */
  roleId: number;
  roleName?: string;
  ranchName?: string;
  languageName?: string;
  languageLocale?: string;
  animalCount?: number;
  preferences?: unknown;
  deviceIds?: string[] | null;
  claims?: UserPermissionClaim[];
}

/** A setting of the ranch, such as the currency. */
export interface Preference {
  fieldKey: string;
  fieldName: string;
  fieldValue: string;
  fieldType: 'Select' | 'Bool';
  defaultChoices?: { id: number; name: string; description: string }[];
}

export interface Picture {
  id: number;
  url: string;
  fileName?: string;
}

/** The value of one field of an activity form. */
export interface FormEntry {
  dataKey: string;
  dataValue?: unknown;
  dataValues?: unknown[];
}

/**
 * A rule for the value of a form field. `min` and `max` are numbers, or formulas like
 * `formulaExpression` that refer to other fields.
 */
export type FormRule =
  | { name: 'required'; required: true }
  | { name: 'pattern'; pattern: string }
  | { name: 'max'; max: number | string }
  | { name: 'min'; min: number | string }
  | { name: 'isAverageField'; isAverageField: true };

export interface FormOption {
  /** The server id of a form option, or its local id if it was added on this device. */
  id: number | string;
  /**
   * The server id of an option that was added on this device, as soon as the option has one.
   * Options from the server have their server id in `id`.
   */
  sv_id?: number;
  name: string;
  selected?: boolean;
}

/** A field of an activity form. The server defines these forms. */
export interface FormField {
  dataKey: string;
  name: string;
  placeholder: string;
  fieldTypeId: number;
  rules: FormRule[];
  visibilityRules?: { dataKey: string; valueInt: number | null }[];
  selectionValues: FormOption[];
  isSingleValue?: boolean;
  isHidden?: boolean;
  allowAddMore?: boolean;
  entityType?: string;
  defaultValueString?: string;
  defaultValueInt?: number;
  defaultValueBool?: boolean;
  groupOrder: number;
  sortOrder: number;
  showTooltip?: boolean;
  formulaExpression?: string;
  unit?: string;
  maxLength?: number;
  disabled?: boolean;
  type?: string;
}

export interface NotificationAnimal {
  id: number;
  visualId: string;
  colorId: number;
  colorCode: string;
}

interface ReportRecord {
  id: number;
  name: string;
  url: string;
  isNew: boolean;
}

export interface ActivityReportRecord extends ReportRecord {
  activityTypeId: number;
}

export interface CattleReportRecord extends ReportRecord {
  svgIcon: string;
  sortOrder: number;
}
