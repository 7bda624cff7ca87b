/** True if animations can run outside the JavaScript thread. */
export const supportsNativeDriver = false;
