/** Whether people point with a mouse. A finger swipes a row aside; a mouse needs its scrollbar. */
export const hasMouse: boolean = matchMedia('(pointer: fine)').matches;
