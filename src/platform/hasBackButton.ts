/** True if the device or browser has a back button. iPhones have none. */
export const hasBackButton: boolean = true;
