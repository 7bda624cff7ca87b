import type { PedigreeRow } from './pedigree';

/** An animal in its tree, with the parents that are on record. */
export interface FamilyMember {
  animal: PedigreeRow;
  dam?: FamilyMember;
  sire?: FamilyMember;
}

/**
 * The ancestors of an animal as a tree of so many generations. Who is related in two ways stands in
 * two places, but nobody is among their own ancestors, whatever the records say.
 */
export function familyTree(
  rows: readonly PedigreeRow[],
  generations = 3,
): FamilyMember | undefined {
  const byNumber = new Map(rows.map((row) => [row.sv_id, row]));
  // Somebody who waits to be sent has no number, and neither has a parent that is not on record.
  byNumber.delete(0);

  const member = (animal: PedigreeRow, descendants: readonly PedigreeRow[]): FamilyMember => {
    const line = [...descendants, animal];
    const parent = (id: number) => {
      const found = line.length < generations ? byNumber.get(id) : undefined;
      return found && !line.some(({ sv_id }) => sv_id === id) ? member(found, line) : undefined;
    };
    return { animal, dam: parent(animal.damId), sire: parent(animal.sireId) };
  };
  const self = rows.find(({ RelationType }) => RelationType === 'Self');
  return self && member(self, []);
}
