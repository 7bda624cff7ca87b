import type { ModalProps } from 'react-native';

/** For every `Modal`: an iPhone or iPad that is held sideways would turn upright under it. */
export const everyWay: ModalProps['supportedOrientations'] = [
  'portrait',
  'portrait-upside-down',
  'landscape',
];
