import { syncBenches } from './sync';

void syncBenches();
