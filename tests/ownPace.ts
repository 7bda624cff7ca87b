// Screens are tested over a real database and a real store, whose work ends at its own pace; tests
// wait for what it shows. React would have each such change announced beforehand.
beforeEach(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
});
