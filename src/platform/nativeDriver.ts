/** True if the device can run animations smoothly while the app's code is busy. Browsers can't. */
export const supportsNativeDriver = false;
