// Phones need no code for this, because their back button closes an open sheet or dialog by itself.
export {};
