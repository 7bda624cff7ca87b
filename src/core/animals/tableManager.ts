import { createTableManager } from '@/database/createTableManager';
import { animal } from '@/database/tables/animalsAndRanch';

export const AnimalManager = createTableManager(animal);
