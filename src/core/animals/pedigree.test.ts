import { buildAncestorTree, type FamilyMember, type PedigreeRow } from './pedigree';

/**
 * Creates animals from lists of [server id, dam, sire]. The first animal is the one whose family
 * tree is tested.
 */
const rows = (...animals: [number, number?, number?][]) =>
  animals.map(([sv_id, damId = 0, sireId = 0], at) => ({
    sv_id,
    damId,
    sireId,
    RelationType: at === 0 ? 'Self' : 'Parent',
  })) as PedigreeRow[];

/**
 * Writes a family tree as text, such as "1(2(4,),3)": an animal with its dam and its sire in
 * brackets.
 */
const treeText = (member?: FamilyMember): string => {
  if (!member) return '';
  const { animal, dam, sire } = member;
  return `${animal.sv_id}${dam || sire ? `(${treeText(dam)},${treeText(sire)})` : ''}`;
};

test.each([
  [
    'the ancestors of dam and sire',
    rows([1, 2, 3], [2, 4, 5], [3, 6], [4], [5], [6]),
    '1(2(4,5),3(6,))',
  ],
  ['no further than the grandparents', rows([1, 2], [2, 3], [3, 4], [4]), '1(2(3,),)'],
  ['no parents that are not stored', rows([1, 2, 3], [3]), '1(,3)'],
  ['a sire who is the dam’s sire, too', rows([1, 2, 3], [2, 0, 3], [3, 4], [4]), '1(2(,3),3(4,))'],
  ['no animal among its own ancestors', rows([1, 2], [2, 1, 3], [3]), '1(2(,3),)'],
  ['an animal without a server id', rows([0, 2], [2]), '0(2,)'],
])('a family tree has %s', (_, family, tree) => {
  expect(treeText(buildAncestorTree(family))).toBe(tree);
});
