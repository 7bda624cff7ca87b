import { breeding } from './kinds/breeding';
import { care } from './kinds/care';
import { lifeEvents } from './kinds/lifeEvents';
import { movements } from './kinds/movements';
import { weighings } from './kinds/weighings';

/** The kinds of activity that have a request of their own. */
export const ACTIVITY_KINDS = [...movements, ...weighings, ...breeding, ...lifeEvents, ...care];
