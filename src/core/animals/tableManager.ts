import { createTableManager } from '@/database/tableManager';
import { animal } from '@/database/tables/ranch';

export const AnimalManager = createTableManager(animal);
