import type { PedigreeRow } from './ancestorsAndDescendants';

/** An animal in a family tree, with those of its parents that are stored on this device. */
export interface FamilyMember {
  animal: PedigreeRow;
  dam?: FamilyMember;
  sire?: FamilyMember;
}

/**
 * Returns the ancestors of an animal as a tree. An ancestor can appear in several places. An animal
 * never appears among its own ancestors, even if wrong records say so.
 */
export function buildAncestorTree(
  rows: readonly PedigreeRow[],
  generations = 3,
): FamilyMember | undefined {
  const byServerId = new Map(rows.map((row) => [row.sv_id, row]));
  // The id 0 stands for unknown parents and for animals that were not sent to the server yet.
  byServerId.delete(0);

  const member = (animal: PedigreeRow, descendants: readonly PedigreeRow[]): FamilyMember => {
    const branch = [...descendants, animal];
    const parent = (id: number) => {
      const found = branch.length < generations ? byServerId.get(id) : undefined;
      return found && !branch.some(({ sv_id }) => sv_id === id) ? member(found, branch) : undefined;
    };
    return { animal, dam: parent(animal.damId), sire: parent(animal.sireId) };
  };
  const self = rows.find(({ RelationType }) => RelationType === 'Self');
  return self && member(self, []);
}
