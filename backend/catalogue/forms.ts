/*
 * Defines the activity forms as data and fills in the options of their fields for one ranch. Small
 * helpers build the fields that recur in several forms, and `ACTIVITY_FORMS` combines them into
 * groups of fields. `LIST_BY_FIELD` and `LISTS_IN_FORMS` are derived from those forms when the
 * module loads, so a field with a new `entityType` appears in them without further edits.
 * `formsWithRanchLists` works anew on each call: it copies the forms, takes list values from the
 * ranch it is given and translates the option names, leaving the shared definitions unchanged.
 */
import type { ListKind } from './defaultLists';
import {
  defineField,
  defineForm,
  FIELD_RULES,
  type FieldOption,
  type FieldWithoutOrder,
  type FormDefinition,
  toResponseKey,
} from './formField';

/**
 * `max` is called with a limit, while the others are used as they are. The limit can be a number,
 * the key of another field or an expression over fields: `max('MilkYield')` ties the milk consumed
 * to the yield entered in the same form. In the body condition score, `5 + 4 * (ScaleTypeId == 2)`
 * gives 5 + 4 * 0 = 5 for scale 1 and 5 + 4 * 1 = 9 for scale 2.
 */
const { required, perAnimal, AMOUNT, WHOLE, max } = FIELD_RULES;

/**
 * The data key is `ActivityDate` whichever form uses the helper; only `name` differs, and it also
 * serves as the placeholder. The observation form defines its own field under the same key,
 * because it asks for a time as well.
 */
const date = (name: string) =>
  defineField('date', 'ActivityDate', name, { placeholder: name, rules: [required] });
/**
 * Derives the field name from the form: 'RecordHeatActivityForm' gives
 * 'RecordHeatActivityForm_NOTES'. Forms that use the plain name 'NOTES' must call `defineField`
 * directly. No rules are passed, unlike for the date.
 */
const notes = (form: string) => defineField('notes', 'Notes', `${form}_NOTES`);

/**
 * Numbers the options by position, starting at 1: `options('Yes', 'No')` gives Yes the id 1 and No
 * the id 2. Append new names at the end, since inserting one shifts the ids after it. For the body
 * condition scores, the id equals the score, so a limit on the id is also a limit on the score;
 * the names must stay in that order without gaps. Nothing is preselected, which is why the scale
 * type writes out its options instead.
 */
const options = (...names: string[]): FieldOption[] =>
  names.map((name, index) => ({ id: index + 1, name, selected: false }));

/** Form fields for the cost of an activity. The app creates a finance record from them. */
const finance = (name: string, placeholder: string): FieldWithoutOrder[] => [
  defineField('decimal', 'Cost', name, {
    placeholder,
    rules: [AMOUNT, perAnimal],
    showTooltip: true,
  }),
  defineField('date', 'PaymentDate', 'ACTIVITY_FINANCE_DATE', {
    placeholder: 'ACTIVITY_FINANCE_DATE',
  }),
  defineField('select', 'FinanceAgentId', 'ACTIVITY_FinanceVendor', {
    entityType: 'FinanceVendor',
    allowAddMore: true,
  }),
];

/**
 * With one argument, the data key also serves as name and placeholder, as for 'MilkFatPercentage'.
 * The placeholder defaults to the data key and not to `name`, so a caller that passes a different
 * name normally passes the placeholder too.
 */
const percentage = (dataKey: string, name = dataKey, placeholder = dataKey) =>
  defineField('decimal', dataKey, name, { placeholder, rules: [max(100)], unit: '%' });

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
      defineField('dateTime', 'ActivityDate', 'ObservationActivityForm_DATE', {
        placeholder: 'ObservationActivityForm_DATE',
        rules: [required],
      }),
      defineField('select', 'ObservationTypeId', 'OBSERVATION_TYPE', {
        entityType: 'ObservationType',
        rules: [required],
      }),
      defineField('pills', 'SeverityStatusId', 'SEVERITY_STATUS', {
        entityType: 'SeverityStatus',
        isSingleValue: true,
        rules: [required],
      }),
    ],
    [
      defineField('text', 'DetailedDescription', 'DetailedDescription', {
        placeholder: 'DetailedDescription',
        visibilityRules: [{ dataKey: 'SeverityStatusId', valueInt: 3 }],
        rules: [required],
      }),
      notes('ObservationActivityForm'),
    ],
  ),
  defineForm(2, 'BreedingSoundnessExam', 'BREEDING_SOUNDNESS_EXAM', [
    date('BreedingSoundnessExam_DATE'),
    defineField('select', 'ResultId', 'RESULTS', { entityType: 'BreedingSoundnessExamResults' }),
    defineField('select', 'FindingId', 'FINDINGS', { entityType: 'BreedingSoundnessExamFinding' }),
    notes('BreedingSoundnessExam'),
  ]),
  defineForm(3, 'RecordHeatActivityForm', 'RECORD_HEAT', [
    date('RecordHeatActivityForm_DATE'),
    defineField('select', 'ActivityEstrusDetectionId', 'ESTRUS_DETECTION', {
      entityType: 'ActivityEstrusDetection',
    }),
    defineField('selectMany', 'ActivityBehaviorsIndicatingHeat', 'BEHAVIOUR_INDICATING_HEAT', {
      entityType: 'ActivityBehaviorIndicatingHeat',
      allowAddMore: true,
    }),
    notes('RecordHeatActivityForm'),
  ]),
  defineForm(4, 'SemenCollectionActivityForm', 'SEMEN_COLLECTION', [
    date('SemenCollectionActivityForm_DATE'),
    defineField('select', 'SemenContainerId', 'SEMEN_CONTAINER', {
      entityType: 'SemenContainer',
      allowAddMore: true,
      rules: [required],
    }),
    defineField('decimal', 'SemenVolume', 'SEMEN_VOLUME', { rules: [AMOUNT], unit: 'ml' }),
    percentage('MotilityPercentage', 'SEMEN_MOTILITY', 'SEMEN_MOTILITY_PLACEHOLDER'),
    percentage('MorphologyPercentage', 'SEMEN_MORPHOLOGY', 'SEMEN_MORPHOLOGY_PLACEHOLDER'),
    defineField('decimal', 'SpermConcentration', 'SEMEN_CONCENTRATION', {
      rules: [AMOUNT],
      unit: 'M/ml',
    }),
    notes('SemenCollectionActivityForm'),
  ]),
  defineForm(5, 'MilkingSessionActivityForm', 'MILKING_ACTIVITY', [
    defineField('decimal', 'MilkYield', 'MILK_YIELD', {
      rules: [required, AMOUNT],
      showTooltip: true,
      unit: 'L',
    }),
    defineField('decimal', 'MilkConsumed', 'MILK_CONSUMED', {
      rules: [AMOUNT, max('MilkYield')],
      showTooltip: true,
      unit: 'L',
      defaultValueString: '0',
    }),
    defineField('formula', 'MilkRemaining', 'MILK_REMAINING', {
      unit: 'L',
      formulaExpression: 'MilkYield - MilkConsumed',
    }),
    defineField('number', 'MilkingDuration', 'MILK_DURATION', { rules: [WHOLE], unit: 'min' }),
    defineField('select', 'EquipementUsedId', 'EQUIPMENT_USED', {
      selectionValues: options('Milking Parlor', 'Milking Robot', 'Bucket Milker', 'By Hand'),
    }),
    notes('MilkingSessionActivityForm'),
  ]),
  defineForm(6, 'MilkEvaluationActivityForm', 'MILK_EVALUATION_ACTIVITY', [
    percentage('MilkFatPercentage'),
    percentage('MilkProteinPercentage'),
    defineField('decimal', 'MilkSolidContent', 'MilkSolidContent', {
      placeholder: 'MilkSolidContent',
      rules: [AMOUNT],
      unit: '%',
    }),
    defineField('number', 'SomaticCellCount', 'SomaticCellCount', {
      placeholder: 'SomaticCellCount',
      rules: [WHOLE],
    }),
    defineField('pills', 'MastitisDetectionId', 'MASTITIS_DETECTION', {
      isSingleValue: true,
      selectionValues: options('Yes', 'No'),
    }),
    notes('MilkEvaluationActivityForm'),
  ]),
  defineForm(7, 'BodyConditionScoreActivityForm', 'BODY_CONDITION_SCORE_ACTIVITY', [
    defineField('pills', 'ScaleTypeId', 'SCALE_TYPE', {
      placeholder: 'SCALE_TYPE',
      isSingleValue: true,
      selectionValues: [
        { id: 1, name: '1 - 5', selected: true },
        { id: 2, name: '1 - 9', selected: false },
      ],
    }),
    defineField('select', 'BodyConditionScoreId', 'BCS', {
      placeholder: 'BCS',
      // The maximum body condition score is 5 on the scale "1 - 5", and 9 on the scale "1 - 9".
      rules: [required, max('5 + 4 * (ScaleTypeId == 2)')],
      selectionValues: options('1', '2', '3', '4', '5', '6', '7', '8', '9'),
    }),
    notes('BodyConditionScoreActivityForm'),
  ]),
  defineForm(8, 'VaccinationActivityForm', 'VACCINATION_ACTIVITY', [
    defineField('select', 'VaccineId', 'VACCINE_NAME', {
      placeholder: 'VACCINE_PLACEHOLDER',
      entityType: 'ActivityVaccine',
      allowAddMore: true,
      rules: [required],
    }),
    defineField('text', 'VetName', 'VET_NAME'),
    defineField('select', 'ActivityVaccinationRouteId', 'ACTIVITY_ROUTE', {
      placeholder: 'ACTIVITY_ROUTE',
      entityType: 'ActivityRoute',
    }),
    defineField('date', 'NextVaccinationDate', 'NEXT_DATE', { placeholder: 'NEXT_DATE' }),
    notes('VaccinationActivityForm'),
  ]),
  defineForm(9, 'WithdrawalActivityForm', 'WITHDRAWAL_ACTIVITY', [
    date('ACTIVITY_DATE'),
    defineField('number', 'WithdrawalPeriod', 'WITHDRAWAL_PERIOD', {
      rules: [required, WHOLE],
      unit: 'days',
    }),
    defineField('notes', 'Notes', 'NOTES'),
  ]),
  defineForm(
    10,
    'FeedingActivityForm',
    'FEEDING',
    [
      date('FeedingActivityForm_DATE'),
      defineField('select', 'ActivityFeedTypeId', 'ACTIVITY_FEED_TYPE', {
        entityType: 'ActivityFeedType',
        allowAddMore: true,
        rules: [required],
      }),
      defineField('select', 'ActivityFeedingMethodId', 'ACTIVITY_FEED_METHOD', {
        entityType: 'ActivityFeedingMethod',
        allowAddMore: true,
      }),
      defineField('decimal', 'QuantityFeed', 'QUANTITY_FEED', {
        rules: [required, AMOUNT, perAnimal],
        showTooltip: true,
        unit: 'lbs',
      }),
    ],
    [...finance('FEEDING_COST', 'FEEDING_COST_PLACEHOLDER'), notes('FeedingActivityForm')],
  ),
  defineForm(11, 'PromoteToReplacementHeiferActivityForm', 'REPLACEMENT_HEIFER', [
    date('PromoteToReplacementHeiferActivityForm_DATE'),
    defineField('number', 'PromotionTypeId', 'PROMOTE_TO_REPLACEMENT_HEIFER', {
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
      defineField('select', 'ActivityDiagnosisId', 'ACTIVITY_DIAGNOSIS', {
        placeholder: 'ACTIVITY_DIAGNOSIS',
        entityType: 'ActivityDiagnosis',
        allowAddMore: true,
        rules: [required],
      }),
      defineField('select', 'ActivityMedicationId', 'ACTIVITY_MEDICATION', {
        placeholder: 'ACTIVITY_MEDICATION',
        entityType: 'ActivityMedication',
        allowAddMore: true,
      }),
      defineField('text', 'Dosage', 'DOSAGE'),
      defineField('select', 'ActivityTreatmentRouteId', 'ACTIVITY_ROUTE', {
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
      defineField('select', 'HoofFindingId', 'FINDINGS', {
        rules: [required],
        selectionValues: options('Healthy', 'Overgrown', 'Sole Ulcer', 'White Line Disease'),
      }),
      defineField('text', 'HoofTrimmer', 'HOOF_TRIMMER'),
    ],
    [
      ...finance('TREATMENT_COST', 'COST_TREATMENT_PLACEHOLDER'),
      defineField('notes', 'Notes', 'NOTES'),
    ],
  ),
];

/**
 * For each form field with options from a list, the name of the list. The keys are the field names
 * in the server's responses.
 */
export const LIST_BY_FIELD = new Map(
  ACTIVITY_FORMS.flatMap(({ fields }) => fields.flat()).flatMap(({ dataKey, entityType }) =>
    entityType ? [[toResponseKey(dataKey), entityType] as const] : [],
  ),
);

/** Names of all lists whose values are options of form fields. */
export const LISTS_IN_FORMS = [...new Set(LIST_BY_FIELD.values())];

/**
 * The part of a ranch that `formsWithRanchLists` needs. TypeScript compares types by structure, so
 * an object with these two methods will do, for example a small stub in a test.
 */
interface ListSource {
  /**
   * `kind` is the `entityType` of a field. The order of the result becomes the order of the
   * options on the screen.
   */
  all: (kind: ListKind) => { id: number; name: string }[];
  /**
   * Receives fixed option names as well as values from the ranch's lists, so it has to return a
   * usable text even for a name that has no translation.
   */
  translate: (text: string) => string;
}

/** Returns all activity forms. The options of their fields are the list values of the ranch. */
export const formsWithRanchLists = (ranch: ListSource): FormDefinition[] =>
  ACTIVITY_FORMS.map((form) => ({
    ...form,
    fields: form.fields.map((group) =>
      group.map((field) => {
        // A field with an `entityType` takes its options from the ranch and ignores any
        // `selectionValues` in its definition; an empty list therefore leaves it without options.
        // Only id and name are copied, so that other properties of a list record don't end up in
        // the form. Fields without an `entityType` keep their fixed options: 'MastitisDetectionId'
        // still has Yes as 1 and No as 2. The local name hides the helper `options` inside this
        // callback.
        const options = field.entityType
          ? ranch.all(field.entityType).map(({ id, name }) => ({ id, name, selected: false }))
          : field.selectionValues;
        // Fixed options belong to the shared `ACTIVITY_FORMS`, so each one is copied before its
        // name is replaced. Assigning the name in place would keep one user's language in the
        // definitions, and the next call would try to translate a text that is already translated.
        // Id and `selected` stay as they are: the scale '1 - 5' keeps the id 1 and remains
        // preselected.
        const selectionValues = options.map((option) => ({
          ...option,
          name: ranch.translate(option.name),
        }));
        // `selectionValues` must come after the spread, or the untranslated options of the
        // definition would win. The copy is shallow: rules and other nested values are still
        // shared with `ACTIVITY_FORMS`, so callers must not change them. Field names and
        // placeholders are left untranslated here.
        return { ...field, selectionValues };
      }),
    ),
  }));
