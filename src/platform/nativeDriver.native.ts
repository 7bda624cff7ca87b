/** True if the phone can run animations smoothly while the app's code is busy. */
export const supportsNativeDriver = true;
