import type { SignInWith } from '../../src/platform/signInWith';
import { hardware } from '../helpers/hardware';

const identity = async () => hardware.current.identity;

export const signInWith: SignInWith = {
  offered: true,
  google: identity,
  apple: identity,
  signOut: async () => {},
};
