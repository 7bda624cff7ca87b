/*
 * Describes the activity forms as data and derives lookups from them. A field takes its options
 * either from a fixed `selectionValues` list or, if it has an `entityType`, from a list of the
 * ranch. The definitions serve both directions: `createFormsWithRanchLists` completes them with
 * the ranch's options and translated names, and `parseFormActivity` finds a form by its key and
 * checks sent entries against the same fields. A changed field key, option id or `max` rule
 * therefore affects what is shown as well as what is accepted. Fields are kept in groups, so code
 * that needs a plain list flattens them first.
 */
import type { ListKind } from './defaultOptionLists';
import {
  defineForm,
  defineFormField,
  FORM_FIELD_RULES,
  type FormDefinition,
  type FormFieldOption,
  type FormFieldWithoutOrder,
  toResponseKey,
} from './defineForm';

/**
 * `max` takes a number or a formula over the keys of other fields in the same form. `MilkConsumed`
 * uses `max('MilkYield')`, so with a yield of 12 a consumption of 13 is rejected and 12 is
 * accepted. If the formula gives no result, `maxValue` in `parseFormActivity.ts` falls back to
 * infinity and the field has no limit. Renaming a field therefore means changing the formulas that
 * mention it.
 */
const { required, perAnimal, AMOUNT, WHOLE, max } = FORM_FIELD_RULES;

/**
 * Builds the required date field, with one text key as both label and placeholder. `ActivityDate`
 * is among the common keys of a filled form, so it is checked by `commonEntries` and not by the
 * field's control type. Forms without this field, such as the milking session, can leave the date
 * out; the activity then gets the time in `ActivityCreatedOn`.
 */
const date = (name: string) =>
  defineFormField('date', 'ActivityDate', name, { placeholder: name, rules: [required] });
/**
 * The key must stay `Notes`, because `parseFormActivity` searches for exactly that key to fill the
 * notes of the activity. Only the label differs by form: `notes('FeedingActivityForm')` is
 * labelled `FeedingActivityForm_NOTES`.
 */
const notes = (form: string) => defineFormField('notes', 'Notes', `${form}_NOTES`);

/**
 * Ids follow the position, starting at 1: `options('Yes', 'No')` gives Yes the id 1 and No the id
 * 2. Filled forms send these ids, so new names belong at the end; inserting one earlier would
 * shift the ids after it. The body condition score depends on this numbering, because its `max`
 * rule compares the id, which equals the score only while the list starts at "1" and has no gaps.
 * No option is preselected, which is why `ScaleTypeId` writes out its own list.
 */
const options = (...names: string[]): FormFieldOption[] =>
  names.map((name, index) => ({ id: index + 1, name, selected: false }));

/** Form fields for the cost of an activity. The app creates a finance record from them. */
const finance = (name: string, placeholder: string): FormFieldWithoutOrder[] => [
  defineFormField('decimal', 'Cost', name, {
    placeholder,
    rules: [AMOUNT, perAnimal],
    showTooltip: true,
  }),
  defineFormField('date', 'PaymentDate', 'ACTIVITY_FINANCE_DATE', {
    placeholder: 'ACTIVITY_FINANCE_DATE',
  }),
  defineFormField('select', 'FinanceAgentId', 'ACTIVITY_FinanceVendor', {
    entityType: 'FinanceVendor',
    allowAddMore: true,
  }),
];

/**
 * The data key also serves as label and placeholder when these are left out, as for
 * `MilkFatPercentage`. The limit is inclusive: 100 is accepted and 100.5 is rejected. An empty
 * field arrives as null, which is not compared with the limit.
 */
const percentage = (dataKey: string, name = dataKey, placeholder = dataKey) =>
  defineFormField('decimal', dataKey, name, { placeholder, rules: [max(100)], unit: '%' });

/**
 * Forms of the activities that have no API endpoint of their own. The app builds the screens from
 * these definitions.
 */
export const ACTIVITY_FORMS = [
  defineForm(
    1,
    'ObservationActivityForm',
    'OBSERVATION',
    [
      defineFormField('dateTime', 'ActivityDate', 'ObservationActivityForm_DATE', {
        placeholder: 'ObservationActivityForm_DATE',
        rules: [required],
      }),
      defineFormField('select', 'ObservationTypeId', 'OBSERVATION_TYPE', {
        entityType: 'ObservationType',
        rules: [required],
      }),
      defineFormField('pills', 'SeverityStatusId', 'SEVERITY_STATUS', {
        entityType: 'SeverityStatus',
        isSingleValue: true,
        rules: [required],
      }),
    ],
    [
      defineFormField('text', 'DetailedDescription', 'DetailedDescription', {
        placeholder: 'DetailedDescription',
        visibilityRules: [{ dataKey: 'SeverityStatusId', valueInt: 3 }],
        rules: [required],
      }),
      notes('ObservationActivityForm'),
    ],
  ),
  defineForm(2, 'BreedingSoundnessExam', 'BREEDING_SOUNDNESS_EXAM', [
    date('BreedingSoundnessExam_DATE'),
    defineFormField('select', 'ResultId', 'RESULTS', {
      entityType: 'BreedingSoundnessExamResults',
    }),
    defineFormField('select', 'FindingId', 'FINDINGS', {
      entityType: 'BreedingSoundnessExamFinding',
    }),
    notes('BreedingSoundnessExam'),
  ]),
  defineForm(3, 'RecordHeatActivityForm', 'RECORD_HEAT', [
    date('RecordHeatActivityForm_DATE'),
    defineFormField('select', 'ActivityEstrusDetectionId', 'ESTRUS_DETECTION', {
      entityType: 'ActivityEstrusDetection',
    }),
    defineFormField('selectMany', 'ActivityBehaviorsIndicatingHeat', 'BEHAVIOUR_INDICATING_HEAT', {
      entityType: 'ActivityBehaviorIndicatingHeat',
      allowAddMore: true,
    }),
    notes('RecordHeatActivityForm'),
  ]),
  defineForm(4, 'SemenCollectionActivityForm', 'SEMEN_COLLECTION', [
    date('SemenCollectionActivityForm_DATE'),
    defineFormField('select', 'SemenContainerId', 'SEMEN_CONTAINER', {
      entityType: 'SemenContainer',
      allowAddMore: true,
      rules: [required],
    }),
    defineFormField('decimal', 'SemenVolume', 'SEMEN_VOLUME', { rules: [AMOUNT], unit: 'ml' }),
    percentage('MotilityPercentage', 'SEMEN_MOTILITY', 'SEMEN_MOTILITY_PLACEHOLDER'),
    percentage('MorphologyPercentage', 'SEMEN_MORPHOLOGY', 'SEMEN_MORPHOLOGY_PLACEHOLDER'),
    defineFormField('decimal', 'SpermConcentration', 'SEMEN_CONCENTRATION', {
      rules: [AMOUNT],
      unit: 'M/ml',
    }),
    notes('SemenCollectionActivityForm'),
  ]),
  defineForm(5, 'MilkingSessionActivityForm', 'MILKING_ACTIVITY', [
    defineFormField('decimal', 'MilkYield', 'MILK_YIELD', {
      rules: [required, AMOUNT],
      showTooltip: true,
      unit: 'L',
    }),
    defineFormField('decimal', 'MilkConsumed', 'MILK_CONSUMED', {
      rules: [AMOUNT, max('MilkYield')],
      showTooltip: true,
      unit: 'L',
      defaultValueString: '0',
    }),
    defineFormField('formula', 'MilkRemaining', 'MILK_REMAINING', {
      unit: 'L',
      formulaExpression: 'MilkYield - MilkConsumed',
    }),
    defineFormField('number', 'MilkingDuration', 'MILK_DURATION', { rules: [WHOLE], unit: 'min' }),
    defineFormField('select', 'EquipementUsedId', 'EQUIPMENT_USED', {
      selectionValues: options('Milking Parlor', 'Milking Robot', 'Bucket Milker', 'By Hand'),
    }),
    notes('MilkingSessionActivityForm'),
  ]),
  defineForm(6, 'MilkEvaluationActivityForm', 'MILK_EVALUATION_ACTIVITY', [
    percentage('MilkFatPercentage'),
    percentage('MilkProteinPercentage'),
    defineFormField('decimal', 'MilkSolidContent', 'MilkSolidContent', {
      placeholder: 'MilkSolidContent',
      rules: [AMOUNT],
      unit: '%',
    }),
    defineFormField('number', 'SomaticCellCount', 'SomaticCellCount', {
      placeholder: 'SomaticCellCount',
      rules: [WHOLE],
    }),
    defineFormField('pills', 'MastitisDetectionId', 'MASTITIS_DETECTION', {
      isSingleValue: true,
      selectionValues: options('Yes', 'No'),
    }),
    notes('MilkEvaluationActivityForm'),
  ]),
  defineForm(7, 'BodyConditionScoreActivityForm', 'BODY_CONDITION_SCORE_ACTIVITY', [
    defineFormField('pills', 'ScaleTypeId', 'SCALE_TYPE', {
      placeholder: 'SCALE_TYPE',
      isSingleValue: true,
      selectionValues: [
        { id: 1, name: '1 - 5', selected: true },
        { id: 2, name: '1 - 9', selected: false },
      ],
    }),
    defineFormField('select', 'BodyConditionScoreId', 'BCS', {
      placeholder: 'BCS',
      // The maximum body condition score is 5 on the scale "1 - 5", and 9 on the scale "1 - 9".
      rules: [required, max('5 + 4 * (ScaleTypeId == 2)')],
      selectionValues: options('1', '2', '3', '4', '5', '6', '7', '8', '9'),
    }),
    notes('BodyConditionScoreActivityForm'),
  ]),
  defineForm(8, 'VaccinationActivityForm', 'VACCINATION_ACTIVITY', [
    defineFormField('select', 'VaccineId', 'VACCINE_NAME', {
      placeholder: 'VACCINE_PLACEHOLDER',
      entityType: 'ActivityVaccine',
      allowAddMore: true,
      rules: [required],
    }),
    defineFormField('text', 'VetName', 'VET_NAME'),
    defineFormField('select', 'ActivityVaccinationRouteId', 'ACTIVITY_ROUTE', {
      placeholder: 'ACTIVITY_ROUTE',
      entityType: 'ActivityRoute',
    }),
    defineFormField('date', 'NextVaccinationDate', 'NEXT_DATE', { placeholder: 'NEXT_DATE' }),
    notes('VaccinationActivityForm'),
  ]),
  defineForm(9, 'WithdrawalActivityForm', 'WITHDRAWAL_ACTIVITY', [
    date('ACTIVITY_DATE'),
    defineFormField('number', 'WithdrawalPeriod', 'WITHDRAWAL_PERIOD', {
      rules: [required, WHOLE],
      unit: 'days',
    }),
    defineFormField('notes', 'Notes', 'NOTES'),
  ]),
  defineForm(
    10,
    'FeedingActivityForm',
    'FEEDING',
    [
      date('FeedingActivityForm_DATE'),
      defineFormField('select', 'ActivityFeedTypeId', 'ACTIVITY_FEED_TYPE', {
        entityType: 'ActivityFeedType',
        allowAddMore: true,
        rules: [required],
      }),
      defineFormField('select', 'ActivityFeedingMethodId', 'ACTIVITY_FEED_METHOD', {
        entityType: 'ActivityFeedingMethod',
        allowAddMore: true,
      }),
      defineFormField('decimal', 'QuantityFeed', 'QUANTITY_FEED', {
        rules: [required, AMOUNT, perAnimal],
        showTooltip: true,
        unit: 'lbs',
      }),
    ],
    [...finance('FEEDING_COST', 'FEEDING_COST_PLACEHOLDER'), notes('FeedingActivityForm')],
  ),
  defineForm(11, 'PromoteToReplacementHeiferActivityForm', 'REPLACEMENT_HEIFER', [
    date('PromoteToReplacementHeiferActivityForm_DATE'),
    defineFormField('number', 'PromotionTypeId', 'PROMOTE_TO_REPLACEMENT_HEIFER', {
      placeholder: 'PROMOTE_TO_REPLACEMENT_HEIFER',
      isHidden: true,
      defaultValueInt: 3,
    }),
    notes('PromoteToReplacementHeiferActivityForm'),
  ]),
  defineForm(
    12,
    'TreatmentActivityForm',
    'NEW_TREATMENT',
    [
      date('TreatmentActivityForm_DATE'),
      defineFormField('select', 'ActivityDiagnosisId', 'ACTIVITY_DIAGNOSIS', {
        placeholder: 'ACTIVITY_DIAGNOSIS',
        entityType: 'ActivityDiagnosis',
        allowAddMore: true,
        rules: [required],
      }),
      defineFormField('select', 'ActivityMedicationId', 'ACTIVITY_MEDICATION', {
        placeholder: 'ACTIVITY_MEDICATION',
        entityType: 'ActivityMedication',
        allowAddMore: true,
      }),
      defineFormField('text', 'Dosage', 'DOSAGE'),
      defineFormField('select', 'ActivityTreatmentRouteId', 'ACTIVITY_ROUTE', {
        placeholder: 'ACTIVITY_ROUTE',
        entityType: 'ActivityRoute',
      }),
    ],
    [...finance('TREATMENT_COST', 'COST_TREATMENT_PLACEHOLDER'), notes('TreatmentActivityForm')],
  ),
  defineForm(
    13,
    'HoofTrimmingActivityForm',
    'HOOF_TRIMMING',
    [
      date('ACTIVITY_DATE'),
      defineFormField('select', 'HoofFindingId', 'FINDINGS', {
        rules: [required],
        selectionValues: options('Healthy', 'Overgrown', 'Sole Ulcer', 'White Line Disease'),
      }),
      defineFormField('text', 'HoofTrimmer', 'HOOF_TRIMMER'),
    ],
    [
      ...finance('TREATMENT_COST', 'COST_TREATMENT_PLACEHOLDER'),
      defineFormField('notes', 'Notes', 'NOTES'),
    ],
  ),
];

/**
 * For each form field with options from a list, the name of the list. The keys are the field names
 * in the server's responses.
 */
export const LIST_NAMES_BY_FORM_FIELD = new Map(
  ACTIVITY_FORMS.flatMap(({ fields }) => fields.flat()).flatMap(({ dataKey, entityType }) =>
    entityType ? [[toResponseKey(dataKey), entityType] as const] : [],
  ),
);

/** Names of all lists whose values are options of form fields. */
export const LIST_NAMES_IN_FORMS = [...new Set(LIST_NAMES_BY_FORM_FIELD.values())];

/**
 * The part of a ranch that is needed to complete the forms. TypeScript compares types by
 * structure, so any object with these two methods fits, and the form definitions don't depend on
 * the whole store.
 */
interface ListSource {
  /**
   * Returns the values of one list, in the order in which the form will offer them.
   */
  all: (kind: ListKind) => { id: number; name: string }[];
  /**
   * Applied to option names only; labels and placeholders of the fields are passed on as keys.
   */
  translate: (text: string) => string;
}

/** Returns all activity forms. The options of their fields are the list values of the ranch. */
export const createFormsWithRanchLists = (ranch: ListSource): FormDefinition[] =>
  ACTIVITY_FORMS.map((form) => ({
    ...form,
    fields: form.fields.map((group) =>
      group.map((field) => {
        // `entityType` takes priority over fixed options, which matches `findInvalidOptions`: it
        // checks ids of such fields against the ranch's records and all others against
        // `selectionValues`. The list is read again on each call, so the options reflect its
        // current values. Only `id` and `name` are copied, which keeps other fields of the records
        // out of the form, and an empty list gives a field without options.
        const options = field.entityType
          ? ranch.all(field.entityType).map(({ id, name }) => ({ id, name, selected: false }))
          : field.selectionValues;
        // Names from both sources are translated, while the ids stay as they are: "By Hand" keeps
        // the id 4 in any language, so a sent form can be checked without knowing the language.
        // The options are copied because `ACTIVITY_FORMS` is shared by all calls; writing a
        // translated name into it would carry one ranch's language over to the next call.
        const selectionValues = options.map((option) => ({
          ...option,
          name: ranch.translate(option.name),
        }));
        // The copy keeps the field's key, rules and `entityType`, and only its options are
        // replaced. Groups and fields stay in their defined order.
        return { ...field, selectionValues };
      }),
    ),
  }));
