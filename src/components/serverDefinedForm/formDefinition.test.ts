/*
 * Follows a form from its raw definition through parsing to visible fields, validation, computed
 * values and stored entries. The cases build a small definition, run it through
 * `parseFormDefinition`, and pass the result with a record of values to the function under test.
 * The form key matters, because it decides which special inputs appear and where added options are
 * kept.
 */
import type { FormField } from '@/database/tables/jsonColumnContents';
import { createSampleFormField as field } from '../../../tests/helpers/sampleFormField';
import { addComputedValues, initialFormValues } from './computedValues';
import { type FormValues, findRuleViolation, findVisibleQuestions } from './fieldRules';
import { parseFormDefinition } from './parseFormDefinition';
import { toActivityFormData } from './toActivityFormData';

/**
 * Test data: a form with formulas. Values that users add to its lists are stored in the form
 * definition, not in the ranch's lists.
 */
const milk = (...forms: FormField[][]) => ({ dataKey: 'MilkingSessionActivityForm', forms });
/**
 * This form key allows `dateTime` inputs but no formulas, the reverse of `milk`, so a field of
 * type 18 can only be shown with this one.
 */
const observation = (...forms: FormField[][]) => ({ dataKey: 'ObservationActivityForm', forms });

const required = { name: 'required', required: true } as const;
const options = (...names: string[]) => names.map((name, at) => ({ id: at + 1, name }));
const now = new Date('2026-07-01T16:30:00.000Z');

// A group takes its position from its first field alone. `Lost` has no position and counts as the
// largest one, so it comes last. The group with the attachments and the unknown type 99 has
// nothing to show and disappears.
it('sorts groups and fields by position, and keeps the order of equal positions', () => {
  const parsedForm = parseFormDefinition(
    milk(
      [field('Late', 1, { groupOrder: 3 })],
      [field('B', 1, { sortOrder: 2 }), field('A', 1), field('A2', 1)],
      [field('Lost', 1, { groupOrder: null as never })],
      [field('Second', 1), field('Hidden', 1, { isHidden: true })],
      [field('ActivityAttachmentIds', 1, { groupOrder: 2 }), field('Future', 99)],
    ),
  );
  const keys = parsedForm.groups.map((group) => group.map(({ dataKey }) => dataKey));
  expect(keys).toEqual([['A', 'A2', 'B'], ['Second'], ['Late'], ['Lost']]);
});

// `Far`, `Empty` and `Locked` are required but can't be filled: a formula with an unknown field, a
// list without options and a disabled field. Parsing drops their `required` rule, or else their
// null values would be violations.
it('uses the valid parts of a damaged definition', () => {
  const damaged = [
    null,
    'none',
    [
      null,
      { fieldTypeId: 1 },
      { dataKey: 'Bare', fieldTypeId: 12, defaultValueInt: 3 },
      field('Odd', 3, {
        name: 7,
        rules: [null, {}],
        selectionValues: 'a',
        visibilityRules: 5,
      } as never),
      field('Far', 19, { formulaExpression: 'Nobody * 2', rules: [required] }),
      field('Empty', 3, { rules: [required] }),
      field('Locked', 1, { disabled: true, rules: [required] }),
      field('Whole', 1, { rules: [{ name: 'pattern', pattern: '(' }] }),
    ],
  ];
  const parsedForm = parseFormDefinition(milk(...(damaged as never[])));
  // `Whole` needs a text, because empty values skip all rules but `required`, and its invalid
  // pattern would not be tried.
  const values: FormValues = { ...initialFormValues(parsedForm), Whole: 'kept' };
  expect(
    findVisibleQuestions(parsedForm, values).flatMap((one) => findRuleViolation(one, values) ?? []),
  ).toEqual([]);
  expect(toActivityFormData(parsedForm, values, new Set())).toEqual([
    { dataKey: 'Bare', dataValue: [3] },
    { dataKey: 'Odd', dataValue: null },
    { dataKey: 'Far', dataValue: null },
    { dataKey: 'Empty', dataValue: null },
    { dataKey: 'Locked', dataValue: null },
    { dataKey: 'Whole', dataValue: 'kept' },
  ]);
});

describe('a field with visibility rules is shown or hidden', () => {
  const rule = (dataKey: string, valueInt: number | null) => ({ dataKey, valueInt });
  // A field must meet all its rules, and a list meets a rule if it contains the id. So [2, 5, 1]
  // meets the rules for 1 and 2, while the single value 1 fails the rule for 2.
  it.each<[string, FormField['visibilityRules'], unknown, boolean]>([
    ['without rules', undefined, null, true],
    ['when the required id is selected', [rule('On', 1)], 1, true],
    ['when the value is the id as a text', [rule('On', 1)], '1', false],
    ['when nothing is selected', [rule('On', 1)], null, false],
    ['when the rule requires that nothing is selected', [rule('On', null)], null, true],
    ['when the required id is one of several', [rule('On', 1)], [3, 1], true],
    ['when all required ids are selected', [rule('On', 1), rule('On', 2)], [2, 5, 1], true],
    ['when only one of two required ids is selected', [rule('On', 1), rule('On', 2)], 1, false],
  ])('%s', (_, visibilityRules, On, shown) => {
    const parsedForm = parseFormDefinition(milk([field('Asked', 1, { visibilityRules })]));
    expect(findVisibleQuestions(parsedForm, { On })).toHaveLength(shown ? 1 : 0);
  });
});

describe('a value is validated', () => {
  const amount = { name: 'pattern', pattern: '^\\d{1,7}(\\.\\d{1,3})?$' } as const;
  const maximum = { name: 'max', max: 100 } as const;
  const minimum = { name: 'min', min: 5 } as const;
  // The limit is looked up under the rule's name as it is spelled, so `Max` must give { name:
  // 'Max', Max: 5 }.
  const unknownRule = (name: string) => ({ name, [name]: 5 }) as never;
  // The last column is the expected message key, and undefined means valid. Rules are tried in the
  // order required, min, max, pattern, whatever their order in the row. The amount 1250 passes the
  // pattern with commas because it is tried again as 1,250, but the text 1,25 fails it. Message
  // keys keep the spelling of the rule, hence `Key_Max`.
  it.each<[number, FormField['rules'], unknown, string | undefined]>([
    [1, [required], '', 'Key_required'],
    [1, [required], null, 'Key_required'],
    [1, [required], 'a', undefined],
    [5, [amount, maximum], '', undefined],
    [5, [amount], '1.2345', 'Key_pattern'],
    [5, [maximum, required], '100.5', 'Key_max'],
    [5, [minimum], '4', 'Key_min'],
    [5, [maximum], '1250', 'Key_max'],
    // An amount that can't be parsed stays in the form as it was typed, and is invalid.
    [5, [], '1,25,0', 'Key_pattern'],
    [4, [], 'many', 'Key_pattern'],
    [19, [maximum], '101', 'Key_max'],
    [3, [required], null, 'Key_required'],
    [3, [required], 4, undefined],
    // The server can mark fields for pills, notes and multiple choices as required, but the app
    // never checks them.
    [2, [required], null, undefined],
    [7, [required], '', undefined],
    [12, [required], [], undefined],
    // The app ignores validation rules that it doesn't know, and patterns that aren't valid regular
    // expressions.
    [1, [unknownRule('maxLength')], 'more than five', undefined],
    [1, [{ name: 'pattern', pattern: '(' }], 'a', undefined],
    [1, [{ name: 'pattern', pattern: '^(?:\\d{3}-)+$' }], '12-', 'Key_pattern'],
    [1, [{ name: 'pattern', pattern: '^\\d{1,3}(,\\d{3})*(\\.\\d+)?$' }], '1,25', 'Key_pattern'],
    [5, [{ name: 'pattern', pattern: '^\\d{1,3}(,\\d{3})*(\\.\\d+)?$' }], '1250', undefined],
    // Names of validation rules are not case-sensitive. If a field has two rules with the same
    // name, the later one counts.
    [4, [unknownRule('Max')], '6', 'Key_Max'],
    [4, [unknownRule('Max'), maximum], '6', undefined],
  ])('field type %d with the rules %j and the value %j: %s', (type, rules, value, messageKey) => {
    // Without an option, a field of type 3 would lose its `required` rule in parsing, and its row
    // with null would find no violation.
    const selectionValues = options('a');
    const [question] = parseFormDefinition(
      milk([field('Key', type, { rules, selectionValues })]),
    ).groups.flat();
    expect(question && findRuleViolation(question, { Key: value })?.messageKey).toBe(messageKey);
  });

  it.each([
    [3, null, 'Key_required'],
    [12, [], 'Key_required'],
    [3, 7, undefined],
  ])(
    'field type %d to which users can add values only checks whether a value is selected',
    (type, value, messageKey) => {
      // Users can add values only if `allowAddMore` and `entityType` are both set. Then just
      // `required` is checked, even for type 12, which otherwise has no checks. The rule stays
      // although no options are given, because users can add one.
      const extendable = { allowAddMore: true, entityType: 'Breed', rules: [required, maximum] };
      const [question] = parseFormDefinition(milk([field('Key', type, extendable)])).groups.flat();
      expect(question && findRuleViolation(question, { Key: value })?.messageKey).toBe(messageKey);
    },
  );
});

it('a new form has a value for every field: its default, or today for the day of the activity', () => {
  const chosen = options('a', 'b', 'c').map((option) => ({ ...option, selected: option.id > 1 }));
  // `Many` takes the selected options 2 and 3 and ignores its default 9, while `One` takes only
  // the first. `First` skips the empty text and takes 5 before the boolean. A default of 0 counts
  // as none, so `Zero` is null. `PaymentDate` stays null, because it is hidden until `One` is 3.
  const parsedForm = parseFormDefinition(
    observation([
      field('None', 1),
      field('Many', 12, { selectionValues: chosen, defaultValueInt: 9 }),
      field('One', 3, { selectionValues: chosen, isSingleValue: true }),
      field('First', 4, { defaultValueString: '', defaultValueInt: 5, defaultValueBool: true }),
      field('Zero', 4, { defaultValueInt: 0 }),
      field('Hidden', 4, { isHidden: true, defaultValueInt: 3 }),
      field('ActivityDate', 6),
      field('NextDate', 6),
      field('PaymentDate', 18, { visibilityRules: [{ dataKey: 'One', valueInt: 3 }] }),
    ]),
  );
  const values = initialFormValues(parsedForm);
  expect(values).toEqual({
    ...{ None: null, Many: [2, 3], One: 2, First: 5, Zero: null, Hidden: 3 },
    ...{ ActivityDate: expect.any(Date), NextDate: null, PaymentDate: null },
  });
  expect(addComputedValues(parsedForm, { ...values, One: 3 }, now).PaymentDate).toBe(now);
});

describe('formulas', () => {
  const formula = (dataKey: string, formulaExpression: string, more = {}) =>
    field(dataKey, 19, { formulaExpression, ...more });
  // `Twice` is in the second group but can use `Left` from the first. `Lost` needs `Other` from
  // the second group, and `Broken` is incomplete, so both stay null.
  const parsedForm = parseFormDefinition(
    milk(
      [field('Yield', 5), field('Used', 5), formula('Left', 'Yield - Used')],
      [field('Other', 5, { groupOrder: 2 }), formula('Twice', 'Left * 2', { groupOrder: 2 })],
      [formula('Lost', 'Other + 1', { groupOrder: 3 }), formula('Broken', 'Yield *')],
    ),
  );
  // Each round reads the first group's values as they were when it began. With 1250 and 0.5, the
  // first round sets `Left` to 1249.5 while `Twice` still sees null, and the second sets `Twice`
  // to 2499.
  it.each<[string, FormValues, string | null, string | null]>([
    ['are computed from the typed values', { Yield: '1250', Used: '0.5' }, '1249.5', '2499'],
    ['have no rounding errors', { Yield: '1000.1', Used: '1000' }, '0.1', '0.2'],
    [
      'keep their last result while a value is missing',
      { Yield: null, Used: '1', Left: '7' },
      '7',
      '14',
    ],
    ['count a cleared field as 0', { Yield: '3', Used: '' }, '3', '6'],
    ['have no result if a value is not a number', { Yield: 'many', Used: '1' }, null, null],
  ])('%s', (_, values, Left, Twice) => {
    jest.spyOn(console, 'error').mockImplementation();
    const startValues = {
      Left: null,
      Twice: null,
      Other: '1',
      Lost: null,
      Broken: null,
      ...values,
    };
    expect(addComputedValues(parsedForm, startValues)).toEqual({ ...startValues, Left, Twice });
  });

  it('with circular references come to an end', () => {
    const circle = parseFormDefinition(milk([formula('A', 'B + 1'), formula('B', 'A + 1')]));
    // Two formulas mean two rounds: from 0, both values become 1 and then 2.
    expect(Number(addComputedValues(circle, { A: '0', B: '0' }).A)).toBeGreaterThan(0);
  });
});

describe('the filled form', () => {
  const breeds = { entityType: 'Breed', selectionValues: options('Angus', 'Jersey', 'Brahman') };
  const added = [...breeds.selectionValues, { id: 'x1', name: 'Ayrshire' }];
  const extendable = { ...breeds, selectionValues: added, allowAddMore: true };
  // Stores one group of fields and returns their entries. `named` holds the keys of the fields
  // whose selected names are stored, too. `NextId` forms a second group, and its entry is removed
  // so that the cases needn't list it.
  const data = (values: FormValues, named: string[], ...fields: FormField[]) => {
    const parsedForm = parseFormDefinition(milk(fields, [field('NextId', 1, { groupOrder: 2 })]));
    return toActivityFormData(parsedForm, { NextId: null, ...values }, new Set(named)).filter(
      ({ dataKey }) => dataKey !== 'NextId',
    );
  };
  const one = (dataKey: string, dataValue: unknown) => ({ dataKey, dataValue });
  // Selected values of a list to which users can add are expected in `dataValues`, those of other
  // lists as an array in `dataValue`.
  const many = (dataKey: string, ...dataValues: unknown[]) => ({ dataKey, dataValues });

  it('is stored in the order of the definition, followed by empty names for open choices', () => {
    // `BreedId` is stored before `Notes` despite its higher `sortOrder`, because that number only
    // affects the display.
    const fields = [
      field('BreedId', 3, { ...breeds, sortOrder: 3 }),
      field('Notes', 7, { sortOrder: 2 }),
      field('OpenId', 3),
      field('ActivityBehaviorsIndicatingHeat', 12),
    ];
    expect(data({ BreedId: 2, Notes: 'fine' }, ['BreedId'], ...fields)).toEqual([
      one('BreedId', 2),
      one('BreedName', 'Jersey'),
      one('Notes', 'fine'),
      one('OpenId', null),
      one('ActivityBehaviorsIndicatingHeat', null),
      one('OpenIdName', ''),
      one('ActivityBehaviorsIndicatingHeatName', ''),
    ]);
  });

  // The boolean tells whether names are stored. A cleared number becomes 0, but a cleared decimal
  // null. The id 9 has no option, so it is stored without a name. The selection ['x1', 1] is
  // stored in the order of the options, as 1 and 'x1', so that ids and names line up, while [3, 1]
  // from a fixed list keeps its order. An `sv_id` replaces the option's own id, so 'x1' is stored
  // as 77.
  it.each<[string, FormField, unknown, boolean, object[]]>([
    ['a number', field('K', 4), '1250', false, [one('K', 1250)]],
    ['a decimal', field('K', 5), '12.5', false, [one('K', 12.5)]],
    ['a cleared number', field('K', 4), '', false, [one('K', 0)]],
    ['a cleared decimal', field('K', 5), '', false, [one('K', null)]],
    ['a decimal 0', field('K', 5), '0', false, [one('K', 0)]],
    ['a formula', field('K', 19), '12.5', false, [one('K', '12.5')]],
    ['a day', field('K', 6), now, false, [one('K', '2026-07-01T16:30:00.000Z')]],
    ['a choice', field('K', 3, breeds), 2, false, [one('K', 2)]],
    [
      'a selected value that is no longer in the list',
      field('K', 3, breeds),
      9,
      true,
      [one('K', 9)],
    ],
    [
      'a selected value of a list that belongs to the form',
      field('K', 3, { selectionValues: options('Robot') }),
      1,
      true,
      [one('K', 1), one('KName', 'Robot')],
    ],
    ['choices', field('K', 12, breeds), [3, 1], false, [one('K', [3, 1])]],
    [
      'selected values of a list to which users can add',
      field('K', 12, extendable),
      [3, 'x1'],
      false,
      [many('K', 3, 'x1')],
    ],
    [
      'selected values with their names',
      field('K', 12, extendable),
      ['x1', 1],
      true,
      [many('K', 1, 'x1'), many('KName', 'Angus', 'Ayrshire')],
    ],
    [
      'an added value that has received its server id',
      field('K', 3, {
        ...extendable,
        selectionValues: [{ id: 'x1', sv_id: 77, name: 'Ayrshire' }],
      }),
      'x1',
      true,
      [one('K', 77), one('BreedName', 'Ayrshire')],
    ],
  ])('stores %s', (_, fieldDefinition, value, isNamed, entries) => {
    expect(data({ K: value }, isNamed ? ['K'] : [], fieldDefinition)).toEqual(entries);
  });
});
