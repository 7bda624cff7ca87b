import { database } from '@/database/database';
import type { Patch } from '@/database/tableManager';
import type { animal } from '@/database/tables/register';
import { groupBy } from '@/utils/groupBy';
import { AnimalManager } from '../animals/table';
import { kinds } from './catalogue';

const columnsOf = (patch: object) => Object.keys(patch).sort().join();

/** What waits to be sent still holds for its animals, whatever a pull has said about them. */
export const keepUnsentEffects = (): Promise<void> =>
  database.write(async (writer) => {
    const effects = await Promise.all(kinds.map((kind) => kind.unsentEffects(writer)));
    const byAnimal = new Map<string, Patch<typeof animal>>();
    for (const { patch } of effects.flat().sort((one, other) => one.at - other.at)) {
      byAnimal.set(patch.id, { ...byAnimal.get(patch.id), ...patch });
    }
    for (const alike of groupBy([...byAnimal.values()], columnsOf).values()) {
      await AnimalManager.patchEach(writer, alike);
    }
  });
