// Phones need no code here, because their back button closes overlays by itself.
export {};
