import { tableManager } from '@/database/tableManager';
import { animal } from '@/database/tables/ranch';

export const AnimalManager = tableManager(animal);
