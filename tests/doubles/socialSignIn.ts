import type { SocialSignIn } from '../../src/platform/socialSignIn';
import { hardware } from '../helpers/hardware';

const identity = async () => hardware.current.signInIdentity;

export const socialSignIn: SocialSignIn = {
  isAvailable: true,
  google: identity,
  apple: identity,
  signOut: async () => {},
};
