import type { hasMouse as HasMouse } from './hasMouse';

export const hasMouse: typeof HasMouse = false;
