import { database } from '@/database/database';
import { AnimalManager } from '../animals/table';
import { kinds } from './catalogue';

/** What waits to be sent still holds for its animals, whatever a pull has said about them. */
export const keepUnsentEffects = (): Promise<void> =>
  database.write(async (writer) => {
    const effects = await Promise.all(kinds.map((kind) => kind.unsentEffects(writer)));
    for (const { patch } of effects.flat().sort((one, other) => one.at - other.at)) {
      await AnimalManager.patchEach(writer, [patch]);
    }
  });
