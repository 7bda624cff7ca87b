import { tableManager } from '@/database/tableManager';
import { animal } from '@/database/tables/register';

export const AnimalManager = tableManager(animal);
