import { weaning } from './kinds/weaning';

/** Every kind of activity that the phone records, in the order in which they are sent and read. */
export const kinds = [weaning];
