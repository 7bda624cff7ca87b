import { type FamilyMember, familyTree } from './familyTree';
import type { PedigreeRow } from './pedigree';

/** [number, dam, sire], the animal itself first. */
const rows = (...animals: [number, number?, number?][]) =>
  animals.map(([sv_id, damId = 0, sireId = 0], at) => ({
    sv_id,
    damId,
    sireId,
    RelationType: at === 0 ? 'Self' : 'Parent',
  })) as PedigreeRow[];

/** "1(2(4,),3)" */
const drawn = (member?: FamilyMember): string => {
  if (!member) return '';
  const { animal, dam, sire } = member;
  return `${animal.sv_id}${dam || sire ? `(${drawn(dam)},${drawn(sire)})` : ''}`;
};

test.each([
  ['both lines', rows([1, 2, 3], [2, 4, 5], [3, 6], [4], [5], [6]), '1(2(4,5),3(6,))'],
  ['no further than the grandparents', rows([1, 2], [2, 3], [3, 4], [4]), '1(2(3,),)'],
  ['nobody who is not on record', rows([1, 2, 3], [3]), '1(,3)'],
  ['a sire who is the dam’s sire, too', rows([1, 2, 3], [2, 0, 3], [3, 4], [4]), '1(2(,3),3(4,))'],
  ['nobody among their own ancestors', rows([1, 2], [2, 1, 3], [3]), '1(2(,3),)'],
  ['an animal that waits to be sent', rows([0, 2], [2]), '0(2,)'],
])('a family tree has %s', (_, family, tree) => {
  expect(drawn(familyTree(family))).toBe(tree);
});
