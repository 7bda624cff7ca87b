import type { FormField } from '@/database/tables/jsonTypes';
import { formField as field } from '../../../tests/helpers/formField';
import { initialFormValues, withComputedValues } from './computedValues';
import { parseFormDefinition } from './parseFormDefinition';
import { findRuleViolation, type Values, visibleQuestions } from './rules';
import { toActivityFormData } from './toActivityFormData';

/** One that draws formulas; its lists take their own values. */
const milk = (...forms: FormField[][]) => ({ dataKey: 'MilkingSessionActivityForm', forms });
const observation = (...forms: FormField[][]) => ({ dataKey: 'ObservationActivityForm', forms });

const required = { name: 'required', required: true } as const;
const options = (...names: string[]) => names.map((name, at) => ({ id: at + 1, name }));
const now = new Date('2026-07-01T16:30:00.000Z');

it('draws groups and fields in their places, equal ones as they came', () => {
  const read = parseFormDefinition(
    milk(
      [field('Late', 1, { groupOrder: 3 })],
      [field('B', 1, { sortOrder: 2 }), field('A', 1), field('A2', 1)],
      [field('Lost', 1, { groupOrder: null as never })],
      [field('Second', 1), field('Hidden', 1, { isHidden: true })],
      [field('ActivityAttachmentIds', 1, { groupOrder: 2 }), field('Future', 99)],
    ),
  );
  const keys = read.groups.map((group) => group.map(({ dataKey }) => dataKey));
  expect(keys).toEqual([['A', 'A2', 'B'], ['Second'], ['Late'], ['Lost']]);
});

it('draws what is sound in a damaged definition', () => {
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
  const read = parseFormDefinition(milk(...(damaged as never[])));
  const values: Values = { ...initialFormValues(read), Whole: 'kept' };
  expect(
    visibleQuestions(read, values).flatMap((one) => findRuleViolation(one, values) ?? []),
  ).toEqual([]);
  expect(toActivityFormData(read, values, new Set())).toEqual([
    { dataKey: 'Bare', dataValue: [3] },
    { dataKey: 'Odd', dataValue: null },
    { dataKey: 'Far', dataValue: null },
    { dataKey: 'Empty', dataValue: null },
    { dataKey: 'Locked', dataValue: null },
    { dataKey: 'Whole', dataValue: 'kept' },
  ]);
});

describe('a question depends on answers', () => {
  const rule = (dataKey: string, valueInt: number | null) => ({ dataKey, valueInt });
  it.each<[string, FormField['visibilityRules'], unknown, boolean]>([
    ['no rule', undefined, null, true],
    ['the id itself', [rule('On', 1)], 1, true],
    ['its text', [rule('On', 1)], '1', false],
    ['nothing yet', [rule('On', 1)], null, false],
    ['nothing, as asked', [rule('On', null)], null, true],
    ['one of several', [rule('On', 1)], [3, 1], true],
    ['all of several', [rule('On', 1), rule('On', 2)], [2, 5, 1], true],
    ['two ids at once', [rule('On', 1), rule('On', 2)], 1, false],
  ])('%s', (_, visibilityRules, On, shown) => {
    const read = parseFormDefinition(milk([field('Asked', 1, { visibilityRules })]));
    expect(visibleQuestions(read, { On })).toHaveLength(shown ? 1 : 0);
  });
});

describe('an answer is checked', () => {
  const amount = { name: 'pattern', pattern: '^\\d{1,7}(\\.\\d{1,3})?$' } as const;
  const most = { name: 'max', max: 100 } as const;
  const least = { name: 'min', min: 5 } as const;
  const odd = (name: string) => ({ name, [name]: 5 }) as never;
  it.each<[number, FormField['rules'], unknown, string | undefined]>([
    [1, [required], '', 'Key_required'],
    [1, [required], null, 'Key_required'],
    [1, [required], 'a', undefined],
    [5, [amount, most], '', undefined],
    [5, [amount], '1.2345', 'Key_pattern'],
    [5, [most, required], '100.5', 'Key_max'],
    [5, [least], '4', 'Key_min'],
    [5, [most], '1250', 'Key_max'],
    // What can't be read is held as it was typed.
    [5, [], '1,25,0', 'Key_pattern'],
    [4, [], 'many', 'Key_pattern'],
    [19, [most], '101', 'Key_max'],
    [3, [required], null, 'Key_required'],
    [3, [required], 4, undefined],
    // These show a star and are never checked.
    [2, [required], null, undefined],
    [7, [required], '', undefined],
    [12, [required], [], undefined],
    // What nobody understands, or what is broken, checks nothing.
    [1, [odd('maxLength')], 'more than five', undefined],
    [1, [{ name: 'pattern', pattern: '(' }], 'a', undefined],
    [1, [{ name: 'pattern', pattern: '^(?:\\d{3}-)+$' }], '12-', 'Key_pattern'],
    [1, [{ name: 'pattern', pattern: '^\\d{1,3}(,\\d{3})*(\\.\\d+)?$' }], '1,25', 'Key_pattern'],
    [5, [{ name: 'pattern', pattern: '^\\d{1,3}(,\\d{3})*(\\.\\d+)?$' }], '1250', undefined],
    // Names in any case; the later one of two holds.
    [4, [odd('Max')], '6', 'Key_Max'],
    [4, [odd('Max'), most], '6', undefined],
  ])('type %d with %j takes %j: %s', (type, rules, value, message) => {
    const selectionValues = options('a');
    const [question] = parseFormDefinition(
      milk([field('Key', type, { rules, selectionValues })]),
    ).groups.flat();
    expect(question && findRuleViolation(question, { Key: value })?.message).toBe(message);
  });

  it.each([
    [3, null, 'Key_required'],
    [12, [], 'Key_required'],
    [3, 7, undefined],
  ])('a list of type %d that grows: only whether there is one', (type, value, message) => {
    const grows = { allowAddMore: true, entityType: 'Breed', rules: [required, most] };
    const [question] = parseFormDefinition(milk([field('Key', type, grows)])).groups.flat();
    expect(question && findRuleViolation(question, { Key: value })?.message).toBe(message);
  });
});

it('starts with every field, its defaults, and today where it asks when something was done', () => {
  const chosen = options('a', 'b', 'c').map((option) => ({ ...option, selected: option.id > 1 }));
  const read = parseFormDefinition(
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
  const values = initialFormValues(read);
  expect(values).toEqual({
    ...{ None: null, Many: [2, 3], One: 2, First: 5, Zero: null, Hidden: 3 },
    ...{ ActivityDate: expect.any(Date), NextDate: null, PaymentDate: null },
  });
  expect(withComputedValues(read, { ...values, One: 3 }, now).PaymentDate).toBe(now);
});

describe('formulas', () => {
  const formula = (dataKey: string, formulaExpression: string, more = {}) =>
    field(dataKey, 19, { formulaExpression, ...more });
  const read = parseFormDefinition(
    milk(
      [field('Yield', 5), field('Used', 5), formula('Left', 'Yield - Used')],
      [field('Other', 5, { groupOrder: 2 }), formula('Twice', 'Left * 2', { groupOrder: 2 })],
      [formula('Lost', 'Other + 1', { groupOrder: 3 }), formula('Broken', 'Yield *')],
    ),
  );
  it.each<[string, Values, string | null, string | null]>([
    ['as typed', { Yield: '1250', Used: '0.5' }, '1249.5', '2499'],
    ['without traces of computing', { Yield: '1000.1', Used: '1000' }, '0.1', '0.2'],
    ['the last one while a value is missing', { Yield: null, Used: '1', Left: '7' }, '7', '14'],
    ['a cleared field as nothing', { Yield: '3', Used: '' }, '3', '6'],
    ['none of what is no number', { Yield: 'many', Used: '1' }, null, null],
  ])('%s', (_, values, Left, Twice) => {
    jest.spyOn(console, 'error').mockImplementation();
    const given = { Left: null, Twice: null, Other: '1', Lost: null, Broken: null, ...values };
    expect(withComputedValues(read, given)).toEqual({ ...given, Left, Twice });
  });

  it('that go round in circles come to an end', () => {
    const circle = parseFormDefinition(milk([formula('A', 'B + 1'), formula('B', 'A + 1')]));
    expect(Number(withComputedValues(circle, { A: '0', B: '0' }).A)).toBeGreaterThan(0);
  });
});

describe('the filled form', () => {
  const breeds = { entityType: 'Breed', selectionValues: options('Angus', 'Jersey', 'Brahman') };
  const added = [...breeds.selectionValues, { id: 'x1', name: 'Ayrshire' }];
  const grows = { ...breeds, selectionValues: added, allowAddMore: true };
  const data = (values: Values, named: string[], ...fields: FormField[]) => {
    const read = parseFormDefinition(milk(fields, [field('NextId', 1, { groupOrder: 2 })]));
    return toActivityFormData(read, { NextId: null, ...values }, new Set(named)).filter(
      ({ dataKey }) => dataKey !== 'NextId',
    );
  };
  const one = (dataKey: string, dataValue: unknown) => ({ dataKey, dataValue });
  const many = (dataKey: string, ...dataValues: unknown[]) => ({ dataKey, dataValues });

  it('is in the order of the definition, with open choices named last', () => {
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

  it.each<[string, FormField, unknown, boolean, object[]]>([
    ['a number', field('K', 4), '1250', false, [one('K', 1250)]],
    ['a decimal', field('K', 5), '12.5', false, [one('K', 12.5)]],
    ['a cleared number', field('K', 4), '', false, [one('K', 0)]],
    ['a cleared decimal', field('K', 5), '', false, [one('K', null)]],
    ['a decimal 0', field('K', 5), '0', false, [one('K', 0)]],
    ['a formula', field('K', 19), '12.5', false, [one('K', '12.5')]],
    ['a day', field('K', 6), now, false, [one('K', '2026-07-01T16:30:00.000Z')]],
    ['a choice', field('K', 3, breeds), 2, false, [one('K', 2)]],
    ['a choice that left the list', field('K', 3, breeds), 9, true, [one('K', 9)]],
    [
      'a choice from no list of the ranch',
      field('K', 3, { selectionValues: options('Robot') }),
      1,
      true,
      [one('K', 1), one('KName', 'Robot')],
    ],
    ['choices', field('K', 12, breeds), [3, 1], false, [one('K', [3, 1])]],
    [
      'choices from a list that grows',
      field('K', 12, grows),
      [3, 'x1'],
      false,
      [many('K', 3, 'x1')],
    ],
    [
      'the same with their names',
      field('K', 12, grows),
      ['x1', 1],
      true,
      [many('K', 1, 'x1'), many('KName', 'Angus', 'Ayrshire')],
    ],
    [
      'an added value that has its number by now',
      field('K', 3, { ...grows, selectionValues: [{ id: 'x1', sv_id: 77, name: 'Ayrshire' }] }),
      'x1',
      true,
      [one('K', 77), one('BreedName', 'Ayrshire')],
    ],
  ])('holds %s', (_, asked, value, isNamed, entries) => {
    expect(data({ K: value }, isNamed ? ['K'] : [], asked)).toEqual(entries);
  });
});
