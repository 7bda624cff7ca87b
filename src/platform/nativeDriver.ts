/** Whether an animation can run beside the application's own thread. */
export const supportsNativeDriver = false;
