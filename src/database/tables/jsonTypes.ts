/** The records that tables keep as JSON text, as the back end sends them. */

export interface IdAndName {
  id: number;
  name: string;
}

/** Local ids in place of numbers that the back end has yet to give. */
export type LocalReferences = Partial<Record<'damId' | 'breedId' | 'deathCauseId', string>>;

export interface Claim {
  claimType: string;
  claimValue: string | string[];
}

export interface User {
  id: number;
  userUUID?: string;
  fullName: string;
  email: string;
  /** 1 the ranch's owner, 2 a worker. */
  roleId: number;
  roleName?: string;
  ranchName?: string;
  languageName?: string;
  languageLocale?: string;
  animalCount?: number;
  preferences?: unknown;
  deviceIds?: string[];
  claims?: Claim[];
}

/** One setting of the ranch, such as the currency. */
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

/** One answer of a filled activity form. */
export interface FormEntry {
  dataKey: string;
  dataValue?: unknown;
  dataValues?: unknown[];
}

/** `min` and `max` may be formulas that other answers decide, as in a `formulaExpression`. */
export type FormRule =
  | { name: 'required'; required: true }
  | { name: 'pattern'; pattern: string }
  | { name: 'max'; max: number | string }
  | { name: 'min'; min: number | string }
  | { name: 'isAverageField'; isAverageField: true };

/** A choice of a form's field. */
export interface FormOption {
  /** The back end's; the list value's local id for one that was added on this phone. */
  id: number | string;
  /** The back end's id of an option that was added here, once it has one. */
  sv_id?: number;
  name: string;
  /** Chosen from the start. */
  selected?: boolean;
}

/** One field of an activity form that the back end defines. */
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

/** A report that can be had. */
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
