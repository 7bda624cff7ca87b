import type { SocialSignIn } from '../../src/platform/socialSignIn';
import { hardware } from '../helpers/simulatedPhoneHardware';

const getIdentity = async () => hardware.current.signInIdentity;

export const socialSignIn: SocialSignIn = {
  isAvailable: true,
  google: getIdentity,
  apple: getIdentity,
  signOut: async () => {},
};
