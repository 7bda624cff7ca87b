import type { Writer } from '@/database/database';
import type { AnimalRecord } from '@/services/records';
import { keepUnsentEffects } from '../activities/keepUnsentEffects';
import { readable } from '../shared/readable';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './table';

/** Takes over what the back end says about animals. What was done to them here and waits goes on showing. */
export async function storeAnimals(writer: Writer, records: AnimalRecord[]): Promise<void> {
  await AnimalManager.storePulled(writer, readable(records, AnimalMapDTOTOModel));
  await keepUnsentEffects(writer);
}
