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
