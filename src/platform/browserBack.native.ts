// A phone's back button closes what is open by itself.
export {};
