import type { hasMouse as HasMouse } from './pointer';

export const hasMouse: typeof HasMouse = false;
