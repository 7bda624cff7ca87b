import { eq, inArray, or, type SQL } from 'drizzle-orm';
import { database } from '@/database/database';
import { animal } from '@/database/tables/ranch';

const shown = {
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

const find = (condition: SQL | undefined) =>
  database.read.select(shown).from(animal).where(condition);

type Relative = Awaited<ReturnType<typeof find>>[number];

export type PedigreeRow = Relative & {
  RelationType: 'Self' | 'Parent' | 'Child';
  /** 2 for parents and children, 3 for theirs; none for the animal itself. */
  level: number | null;
};

/** 0 is no animal: whoever has no number yet has 0, and so has who lacks a parent. */
const known = (ids: number[]) => [...new Set(ids)].filter((id) => id !== 0);

const parentsOf = (animals: Relative[]) =>
  find(inArray(animal.sv_id, known(animals.flatMap(({ damId, sireId }) => [damId, sireId]))));

function childrenOf(animals: Relative[]) {
  const ids = known(animals.map(({ sv_id }) => sv_id));
  return find(or(inArray(animal.damId, ids), inArray(animal.sireId, ids)));
}

/**
 * An animal's family, nearest first: 3 generations reach to grandparents and grandchildren. One that
 * waits to be sent is found by its local id.
 */
export async function getPedigreeData(
  id: number | string,
  generations = 3,
): Promise<PedigreeRow[]> {
  const isSelf = typeof id === 'string' ? eq(animal.id, id) : inArray(animal.sv_id, known([id]));
  const self = (await find(isSelf)).slice(0, 1);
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
