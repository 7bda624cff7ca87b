import { eq, inArray, or, type SQL } from 'drizzle-orm';
import { database } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';

const columns = {
  sv_id: animal.sv_id,
  damId: animal.damId,
  sireId: animal.sireId,
  visualId: animal.visualId,
  animalTypeId: animal.animalTypeId,
  animalType: animal.animalType,
  sireVisualId: animal.sireVisualId,
  damVisualId: animal.damVisualId,
  animalGender: animal.animalGender,
  animalGenderId: animal.animalGenderId,
  animalStatus: animal.animalStatus,
  animalStatusId: animal.animalStatusId,
  breedStatusName: animal.breedStatusName,
  color: animal.color,
  colorCode: animal.colorCode,
  colorId: animal.colorId,
};

const selectAnimals = (condition: SQL | undefined) =>
  database.read.select(columns).from(animal).where(condition);

type Relative = Awaited<ReturnType<typeof selectAnimals>>[number];

export type PedigreeRow = Relative & {
  RelationType: 'Self' | 'Parent' | 'Child';
  /**
   * The distance to the animal in generations: 2 for parents and children, 3 for grandparents and
   * grandchildren, `null` for the animal itself.
   */
  level: number | null;
};

/**
 * Removes duplicates from a list of server ids, and 0, which stands for unknown parents and for
 * animals that were not sent yet.
 */
const validIds = (ids: number[]) => [...new Set(ids)].filter((id) => id !== 0);

const parentsOf = (animals: Relative[]) =>
  selectAnimals(
    inArray(animal.sv_id, validIds(animals.flatMap(({ damId, sireId }) => [damId, sireId]))),
  );

function childrenOf(animals: Relative[]) {
  const ids = validIds(animals.map(({ sv_id }) => sv_id));
  return selectAnimals(or(inArray(animal.damId, ids), inArray(animal.sireId, ids)));
}

/**
 * Returns an animal with its ancestors and descendants, nearest relatives first. With three
 * generations, grandparents and grandchildren are included. `id` is a server id or a local id.
 */
export async function getPedigreeData(
  id: number | string,
  generations = 3,
): Promise<PedigreeRow[]> {
  const isSelf = typeof id === 'string' ? eq(animal.id, id) : inArray(animal.sv_id, validIds([id]));
  const self = (await selectAnimals(isSelf)).slice(0, 1);
  const family: PedigreeRow[] = self.map((row) => ({ ...row, RelationType: 'Self', level: null }));
  let [parents, children] = [self, self];
  for (let level = 2; level <= generations; level++) {
    [children, parents] = await Promise.all([childrenOf(children), parentsOf(parents)]);
    family.push(
      ...children.map((row) => ({ ...row, RelationType: 'Child' as const, level })),
      ...parents.map((row) => ({ ...row, RelationType: 'Parent' as const, level })),
    );
  }
  return family;
}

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
