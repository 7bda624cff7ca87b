import { createTableManager } from '@/database/tableManager';
import { animal } from '@/database/tables/animalsAndRanch';

export const AnimalManager = createTableManager(animal);
